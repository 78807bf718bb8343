#!/usr/bin/env bash
# Starts the real server and the real client, as players do but without a window, and waits until the hero has
# won his first stage. The argument is the folder with the programs.
set -euo pipefail
programs=$1
folder=$(mktemp -d)
server='' client='' second=''
finish() {
    result=$?
    [ $result -eq 0 ] || tail -n 50 "$folder"/*.log
    kill -KILL $client $server $second 2>/dev/null || true
    wait || true
    rm -rf "$folder"
}
trap finish EXIT

# Waits until a file contains a text. Fails if the program that writes the file ends before that, or if this script
# has run for 400 seconds.
await() {
    until grep -aqs "$1" "$2"; do
        kill -0 "$3" && [ $SECONDS -lt 400 ] || { echo "$2 doesn't contain: $1"; exit 1; }
        sleep 0.2
    done
}

"$programs/server" --port 0 --data "$folder/players" >"$folder/server.log" 2>&1 &
server=$!
await 'listens on port' "$folder/server.log" $server
port=$(sed -n 's/.*listens on port //p' "$folder/server.log")

# Graphics drivers leak memory, so leaks aren't reported.
export ASAN_OPTIONS=detect_leaks=0 SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy
play() {
    exec "$programs/client" --scene game --size 390x180 --data "$folder/device" --server "http://127.0.0.1:$port"
}
play >"$folder/client.log" 2>&1 &
client=$!
won='"clearStage":101'
await "$won" "$folder/device/saves-127.0.0.1-$port/pd1.save" $client

# A second client with the same folder can't start the game. It shows why, until its window is closed.
play >"$folder/second.log" 2>&1 &
second=$!
await 'another window' "$folder/second.log" $second
kill -TERM $second
wait $second || true
second=''

# Both programs end without an error when they are asked to, and the client first saves once more.
kill -TERM $client
wait $client
kill -TERM $server
wait $server
server='' client=''
grep -aqs "$won" "$folder/players/game.db" || { echo "The server hasn't heard of the stage"; exit 1; }
! grep -h ' error ' "$folder"/*.log
