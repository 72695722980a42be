# Sourced by ./play, ./test and .ci/run: finds the .NET SDK and installs missing system libraries, or says which.
# usage: need_packages WHAT_FOR PACKAGE...

cd "$(dirname "${BASH_SOURCE[0]}")/.." || exit 1
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

command -v dotnet >/dev/null || PATH="$PATH:$HOME/.dotnet:/usr/share/dotnet:/usr/lib/dotnet"
command -v dotnet >/dev/null || { echo "Kestro needs the .NET SDK 10: https://dot.net" >&2; exit 1; }

need_packages() {
    local purpose=$1 missing=() package
    shift
    command -v dpkg-query >/dev/null || return 0   # another system: its desktop brings what is needed
    for package in "$@"; do
        dpkg-query -W -f '${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return 0
    local install="apt-get install -y --no-install-recommends ${missing[*]}"
    if [ "$(id -u)" = 0 ]; then
        echo "Installing what $purpose needs: ${missing[*]}"
        { apt-get update -qq && DEBIAN_FRONTEND=noninteractive $install -qq; } >/dev/null 2>&1 && return 0
    elif sudo -n true 2>/dev/null; then
        echo "Installing what $purpose needs: ${missing[*]}"
        { sudo apt-get update -qq && sudo DEBIAN_FRONTEND=noninteractive $install -qq; } >/dev/null 2>&1 && return 0
    fi
    echo "For $purpose install these first:  sudo $install" >&2
    return 1
}
