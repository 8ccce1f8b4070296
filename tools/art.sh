#!/usr/bin/env bash
# Holds the drawings in content/art/ against the scripts that draw them: scripts are edited, drawings follow. It draws all
# of them anew in build/art_check/ and names those that differ.
set -euo pipefail
cd "$(dirname "$0")/.."

copy=build/art_check/content
rm -rf $copy && mkdir -p $copy
cp -r content/art content/fonts $copy
running=()
for script in $copy/art/*/src/build.py; do
    PYTHONDONTWRITEBYTECODE=1 /usr/bin/python3 "$script" >/dev/null & # Debian's own, which has the libraries
    running+=($!)
done
for script in "${running[@]}"; do wait "$script"; done

for folder in art fonts; do
    diff -rq -x __pycache__ content/$folder $copy/$folder || {
        echo "Art: these drawings aren't what their scripts draw. Change the script, run its build.py, and commit both."
        exit 1
    }
done
