#!/usr/bin/env bash
# Makes what players are given: an archive for each system in the folder "published", or only for those that are named: tools/publish.sh win-x64
# Without a Windows at hand, Wine 8 plays what Windows gets: DOTNET_PELoader_DisableMapping=1 wine kestro.exe
set -e
. "$(dirname "$0")/setup.sh"

# What a friend has to know on his system: it lies beside the game.
note() {
    case $1 in
        win-*)
            echo 'Unpack the whole archive first. Then start "kestro" in this folder.'
            echo 'The first time, Windows asks whether it may: choose "More info" and "Run anyway".'
            place='%LOCALAPPDATA%\Kestro' ;;
        osx-*)
            echo 'Before the first start your Mac wants to be told that it may: open the Terminal, type'
            echo '    xattr -cr '
            echo 'with the space behind it, drag Kestro.app into the window and press Return. Then open Kestro.app.'
            place='~/Library/Application Support/Kestro' ;;
        *)
            echo 'Start "kestro" in this folder, with a double click or in a terminal with ./kestro'
            place='~/.local/share/Kestro' ;;
    esac
    printf '%s\n' 'Nothing else has to be installed.' '' "Your progress lies in $place" 'It stays there when you get a newer Kestro. Deleting that folder begins anew.'
}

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
            note "$system" >"$folder/README.txt"
            if command -v codesign >/dev/null; then codesign --force --deep --sign - "$folder/Kestro.app"; fi ;;
        *)
            dotnet publish src/game -r "$system" -o "$folder/Kestro" -v q --nologo
            note "$system" >"$folder/Kestro/README.txt" ;;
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
