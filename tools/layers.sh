#!/usr/bin/env bash
# Holds the includes against the order of the client's folders, which docs/ARCHITECTURE.md lists: each builds on those
# before it, and those of one line on each other. The engine comes first. Nothing there includes the game.
set -euo pipefail
cd "$(dirname "$0")/.."

if git grep -n '^#include "game/' -- engine client; then
    echo "Layers: neither the engine nor the client knows the game."
    exit 1
fi
if git grep -n '^#include "spare/' -- engine client game practice tools; then
    echo "Layers: what the game needs doesn't lie in spare/. Move it to where it is used."
    exit 1
fi
if git grep -nE '^#include "(client|game)/' -- practice | grep -vE '"client/(tables|protocol)/' ||
    git grep -n '^#include "practice/' -- engine client game; then
    echo "Layers: of the client, the practice server shares the messages and the tables only."
    exit 1
fi
git grep '^#include "client/' -- engine client | awk -F '[:"]' '
    function place(file) { # the line of the innermost folder that is listed
        if (file ~ /^engine\//) return 0
        if (file ~ /^client\/[^\/]*$/) return 1000
        while (sub(/[^\/]*\/?$/, "", file) && file != "client/")
            if (file in line) return line[file]
        return -1
    }
    function say(words) { print words; isWrong = 1 }
    FILENAME != "-" {
        if (/^[^ ]/) isClient = /^client\//
        count = split($0, words, " ")
        for (i = 1; isClient && /^ / && i <= count && words[i] ~ /^[a-z\/]+\/$/; ++i) line["client/" words[i]] = FNR
        next
    }
    place($1) < 0 || place($3) < 0 { say($1 " or " $3 " stands in a folder that is not listed"); next }
    place($1) < place($3) { say($1 " includes " $3 ", which comes after it") }
    END { if (isWrong) print "Layers: see above, and the list in docs/ARCHITECTURE.md."; exit isWrong }
' docs/ARCHITECTURE.md -

# The features, in the order of the same list. The main screen leads everywhere, and from everywhere back to it; besides,
# a hero's screen leads back to the list of all, and a mission into its battle.
git grep '^#include "game/[^"]*/' -- game | awk -F '[:"]' '
    function say(words) { print words; isWrong = 1 }
    FILENAME != "-" {
        if (/^[^ ]/) isGame = /^game\//
        count = split($0, words, " ")
        for (i = 1; isGame && /^  [a-z]/ && i <= count && words[i] ~ /^[a-z]+\/$/; ++i) place[words[i]] = ++last
        next
    }
    { split($1, user, "/"); split($3, used, "/"); from = user[2] "/"; to = used[2] "/" }
    from == to || from == "main/" || to == "main/" || from ~ /[.]/ { next }
    from to ~ /^(heroes\/cards|campaign\/battle)\/$/ { next }
    !(from in place) || !(to in place) { say($1 " includes " $3 ": one of them is not listed"); next }
    place[from] < place[to] { say($1 " includes " $3 ", which comes after it") }
    END { if (isWrong) print "Layers: let the later feature hear an event, or register what the earlier one asks for."; exit isWrong }
' docs/ARCHITECTURE.md -
