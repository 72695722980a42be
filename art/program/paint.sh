#!/usr/bin/env bash
# Paints the program's icon, for each system as it wants it. Needs ImageMagick.
set -e
cd "$(dirname "$0")/../.."
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT

# A perch on a round of water, drawn large once.
convert -size 1024x1024 xc:none -fill white -draw 'roundrectangle 64,64 959,959 210,210' "$work/shape.png"
convert -size 1024x1024 radial-gradient:'#59d3f5'-'#0f5fae' "$work/shape.png" -alpha off -compose CopyOpacity -composite "$work/water.png"
convert "$work/water.png" \( assets/fish/thumbnails/06-YellowPerch.png -trim -resize 860x -background none -rotate -18 \
    \( +clone -background '#04305f' -shadow 55x16+0+22 \) +swap -background none -layers merge +repage \) \
    -gravity center -compose Over -composite "$work/icon.png"

convert "$work/icon.png" -resize 256x256 -depth 8 -strip assets/icon.png
convert assets/icon.png \( -clone 0 -resize 64x64 \) \( -clone 0 -resize 48x48 \) \( -clone 0 -resize 32x32 \) \( -clone 0 -resize 16x16 \) src/game/kestro.ico

# A Mac's icon file is a picture with two headers: a name and a length each.
length() { printf "\\x$(printf '%08x' "$1" | sed 's/../&\\x/g; s/\\x$//')"; }
size=$(wc -c <assets/icon.png)
{ printf icns; length $((size + 16)); printf ic08; length $((size + 8)); cat assets/icon.png; } >src/game/mac/kestro.icns
