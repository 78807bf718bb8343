#!/usr/bin/env bash
# Checks that the project's pages name only what exists: files, words of the code, programs with their options, and
# commands of `drive`. The argument is the folder with the programs.
set -euo pipefail
programs=$1
cd "$(dirname "$0")/.."
pages=(README.md docs/*.md content/*/README.md)
files=$(find . -type f -not -path './.git/*' -not -path './build*' | sed 's|^\./||'
    echo data/players/)  # A server makes this folder.
words=$( (grep -ohIE '[A-Za-z_][A-Za-z0-9_]+' $(grep -vE '\.(md|jpg|png)$|/$' <<<"$files")
    grep -oE '[A-Za-z_][A-Za-z0-9_]+' <<<"$files"
    printf '%s\n' caddy benchmark_filter) | sort -u)  # The last two words come from other projects.
commands=$("$programs/drive" --help)
faults=0
fault() {
    echo "$1"
    faults=$((faults + 1))
}
prose() { sed '/^```/,/^```/d' "$1"; }

for page in "${pages[@]}"; do
    folder=$(dirname "$page")
    # Links, also within a page: "#a-screen" is the heading "A screen".
    headings=$(sed -n 's/^##* //p' "$page" | tr 'A-Z ' 'a-z-' | tr -cd 'a-z0-9\n-')
    for link in $(prose "$page" | grep -oE '\]\([^)]+\)' | sed 's/^](//; s/)$//'); do
        case $link in
            http*) ;;
            \#*) grep -qxF -- "${link#\#}" <<<"$headings" || fault "$page: no heading for $link" ;;
            *) [ -e "$folder/${link%%#*}" ] || fault "$page: no file $link" ;;
        esac
    done
    # `folder/`, `file.h`, `path/file_*.cpp`: a part of a file's path. KEY, ID and NAME are placeholders.
    code=$(prose "$page" | grep -oE '`[^`]+`' | tr -d '`')
    while read -r path; do
        pattern=$(sed -E 's/[.+]/\\&/g; s/\*|KEY|ID|NAME/[^\/]*/g' <<<"${path#../}")
        grep -qE "(^|/)$pattern" <<<"$files" || fault "$page: no file $path"
    done < <(grep -xE '[A-Za-z0-9_./*-]+(/|\.(h|cpp|xml|md|sh|txt|svg|cmake))' <<<"$code" | sort -u)
    # Words of the code. The placeholders ID and N are cut off: `bookID` is looked up as "book".
    while read -r word; do
        fault "$page: nothing is called $word"
    done < <(grep -oE '[A-Za-z_][A-Za-z0-9_]+' <<<"$code" | sed -E 's/([a-z])(ID|N)(_.*)?$/\1/; /^[A-Z]+$|^_/d' |
        sort -u | comm -23 - <(echo "$words"))
    # Programs and their options, also in blocks of code.
    while read -r program rest; do
        [ -x "$programs/$program" ] || fault "$page: no program $program"
        help=$("$programs/$program" --help 2>&1 || true)
        for option in $(grep -oE -- '--[a-z][a-z-]*' <<<"$rest"); do
            grep -qe "$option" <<<"$help" || fault "$page: $program has no $option"
        done
    done < <(sed 's/#.*//' "$page" | grep -oE 'build/bin/[a-z_]+[^|`]*' | sed 's|build/bin/||' | sort -u)
    while read -r command _; do
        grep -q "^ *$command\b" <<<"$commands" || fault "$page: drive has no command $command"
    done < <(sed -nE "s/^(echo \"|printf ')(.*)(\"|') \| build.bin.drive.*/\2/p" "$page" | sed 's/\\n/\n/g' | grep .)
done
[ $faults -eq 0 ]
