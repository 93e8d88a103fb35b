#!/bin/bash
# cut_font.sh FONT RESULT CHINESE TEXT...: cuts two subsets out of a font for Chinese, Japanese and Korean. RESULT comes
# from its first face, which is Japanese, with the characters of the text files and common ones for pet names. CHINESE
# comes from the face for simplified Chinese, with the common characters of that script.
set -e -o pipefail
font=$1 result=$2 chinese=$3
shift 3

# Rows ENCODING FIRST LAST: prints the characters in these rows of a national standard, which are those in daily use.
Rows() {
  LC_ALL=C awk -v first=$(($2)) -v last=$(($3)) 'BEGIN {
    for (row = first; row <= last; row++) for (cell = 64; cell < 255; cell++) printf "%c%c\n", row, cell }' |
    { iconv -c -f "$1" -t UTF-8 || true; }  # some cells are empty
}

# Cut FACE RESULT OPTION...: cuts a face down to the characters from stdin.
Cut() {
  hb-subset "$font" --face-index="$1" --text-file=- --no-hinting --layout-features= --output-file="$2" "${@:3}"
}

alphabets=20-36F,1E00-1EFF signs=2000-27FF,FF00-FFEF kanaAndJamo=3000-318F
{
  cat "$@"
  Rows BIG5 0xA4 0xC6
  Rows EUC-JP 0xB0 0xF4
  Rows EUC-KR 0xB0 0xC8
} | Cut 0 "$result" --unicodes+="$alphabets,$signs,$kanaAndJamo"
Rows GB2312 0xB0 0xF7 | Cut 2 "$chinese"
