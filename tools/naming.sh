#!/usr/bin/env bash
# Checks the names in all headers against .clang-tidy, in one reading since most of the time goes into the libraries'
# own headers. Needs what the build generates. Sources are left to the reader: one by one they would double the build.
set -euo pipefail
cd "$(dirname "$0")/.."

# A wrong name at the very end shows that the reading got that far.
all=build/check/all_headers.cpp
git ls-files 'engine/*.h' 'client/*.h' 'game/*.h' 'tools/*.h' | sed 's/.*/#include "&"/' >$all
echo 'void LastWord(int Wrong_Name);' >>$all

# Debian's clang-tidy doesn't know all of C++20 and calls some of it errors; on those the compiler decides.
found=$(clang-tidy --quiet --config-file=.clang-tidy $all -- -std=c++20 -w -ferror-limit=0 \
    -I. -Ibuild/check/generated -isystem build/check/client/protocol \
    $(pkg-config --cflags sdl2 libpng freetype2 openal libavformat) 2>&1 |
    grep -E 'readability-identifier-naming|file not found|command not found' || true)

if [[ $found != *Wrong_Name* || $found == *$'\n'* ]]; then
    echo "$found"
    echo "Names: see above (Wrong_Name belongs to the check itself)."
    exit 1
fi
