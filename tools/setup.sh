# Sourced by ./play, ./test and .ci/run: finds the .NET SDK and installs missing system libraries, or says which.
# usage: need_packages WHAT_FOR PACKAGE...

cd "$(dirname "${BASH_SOURCE[0]}")/.." || exit 1
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1
export DOTNET_EnableWriteXorExecute=0 # a guard for programs that run other people's code: it costs a tenth of every start

has_sdk() { dotnet --list-sdks 2>/dev/null | grep -q '^[1-9][0-9]'; } # many systems bring an older one
has_sdk || PATH="$HOME/.dotnet:/usr/share/dotnet:/usr/lib/dotnet:$PATH"
has_sdk || { echo "Kestro needs the .NET SDK 10: https://dot.net" >&2; exit 1; }

need_packages() {
    local purpose=$1 missing=() package asRoot=()
    shift
    command -v dpkg-query >/dev/null || return 0   # another system: its desktop brings what is needed
    for package in "$@"; do
        dpkg-query -W -f '${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return 0
    [ "$(id -u)" = 0 ] || asRoot=(sudo -n)
    if "${asRoot[@]}" true 2>/dev/null; then
        echo "Installing what $purpose needs: ${missing[*]}"
        "${asRoot[@]}" apt-get update -qq
        "${asRoot[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null && return 0
    fi
    echo "For $purpose install these first:  sudo apt-get install ${missing[*]}" >&2
    return 1
}
