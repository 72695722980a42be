#!/usr/bin/env bash
# Makes what players are given: an archive for each system in the folder "published", or only for those that are named: tools/publish.sh win-x64
# Without a Windows at hand, Wine 8 plays what Windows gets: DOTNET_PELoader_DisableMapping=1 wine kestro.exe
set -e
. "$(dirname "$0")/setup.sh"

[ $# -gt 0 ] || set -- linux-x64 win-x64 osx-arm64
for system in "$@"; do
    echo "$system"
    folder=published/$system
    rm -rf "$folder" "published/Kestro-$system".*
    case $system in
        osx-*)
            program=$folder/Kestro.app/Contents
            dotnet publish src/game -r "$system" -o "$program/MacOS" -v q --nologo
            mkdir "$program/Resources"
            cp src/game/mac/Info.plist "$program"
            cp src/game/mac/kestro.icns "$program/Resources"
            if command -v codesign >/dev/null; then codesign --force --deep --sign - "$folder/Kestro.app"; fi ;;
        *) dotnet publish src/game -r "$system" -o "$folder/Kestro" -v q --nologo ;;
    esac
    case $system in
        win-*) need_packages "an archive for Windows" zip; (cd "$folder" && zip -qr "../Kestro-$system.zip" .) ;;
        *)
            owner="--owner=0 --group=0"
            if tar --version | grep -q bsdtar; then owner="--uid=0 --gid=0"; fi # a Mac's
            tar -czf "published/Kestro-$system.tar.gz" $owner -C "$folder" . ;;
    esac
done
ls -sh published/Kestro-*
