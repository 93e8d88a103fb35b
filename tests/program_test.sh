#!/bin/bash
# program_test.sh CALMO: tests the real program as a new player, with a mouse, in a window on a virtual display. It
# waits for lines of the log without a time limit.
calmo=$1
work=$(mktemp -d)
log=$work/calmo/log.txt
export XDG_DATA_HOME=$work SDL_VIDEODRIVER=x11 SDL_AUDIODRIVER=dummy
trap 'jobs -pr | xargs -r kill; wait; rm -rf "$work"' EXIT

Fail() {
  echo "$1"
  tail -n 30 "$log" "$work/terminal"
  exit 1
}

# FailsWith TEXT COMMAND...
FailsWith() {
  local said
  said=$("${@:2}" 2>&1) && Fail "$2 should have failed"
  [[ $said == *"$1"* ]] || Fail "$2 should have said \"$1\", and not: $said"
}

# Until LINE COMMAND...: repeats it until the log contains LINE. The pauses grow, so that a slow game can catch up.
Until() {
  local tenths=2
  echo "Waiting for $1"
  until grep -q "$1" "$log"; do
    kill -0 "$game" || Fail "The game has ended"
    "${@:2}"
    sleep "$((tenths++))e-1"
  done
}

# Click X Y: clicks at this position, in per cent from the upper left corner. The game is stopped meanwhile, so that it
# gets press and release in one frame, as after a tap on a touchpad.
Click() {
  kill -STOP "$game"
  xdotool mousemove --window "$WINDOW" $((WIDTH * $1 / 100)) $((HEIGHT * $2 / 100)) click 1
  kill -CONT "$game"
}

HelpNeedsNoBuild() {
  cp "$(dirname "$0")/../play" "$work/play"
  "$work/play" sheet --help | grep -q "./play test NAME" || Fail "--help doesn't work without a build"
}

WithoutItsPackageItSaysSo() {
  cp "$calmo" "$work/alone"
  FailsWith "pictures and sounds are missing" "$work/alone"
}

OfASaveThatCantBeReadItSaysSo() {
  mkdir -p "$work/unread/calmo/prefs"
  FailsWith "your progress won't be saved" env XDG_DATA_HOME="$work/unread" DISPLAY= "$calmo"
}

OpenDisplay() {
  local number
  mkfifo "$work/display"
  Xvfb -displayfd 3 -screen 0 400x500x24 -noreset 3>"$work/display" &
  read -r number <"$work/display" || Fail "Can't start a virtual display"
  export DISPLAY=:$number
}

StartGame() {
  mkdir -p "$work/calmo"
  echo "of yesterday" >"$log"
  "$calmo" >"$work/terminal" 2>&1 &
  game=$!
  Until FinishFirstLaunch true
  eval "$(xdotool search --sync --name '^Calmo$' getwindowgeometry --shell)"
}

PlayFirstLevel() {
  Until "StartGame.*LightOn" Click 25 19    # its tile
  Until "FinishGame.*LightOn" Click 50 49   # the switch
  Until "StartGame.*CleanShoe" Click 60 89  # Next
}

CloseGame() {
  kill "$game"
  wait "$game" || Fail "The game has ended with an error"
}

HelpNeedsNoBuild
OpenDisplay
WithoutItsPackageItSaysSo
OfASaveThatCantBeReadItSaysSo
StartGame
PlayFirstLevel
FailsWith "already running" "$calmo"
CloseGame
grep -q FinishFirstLaunch "$log" || Fail "The second game has overwritten the log of the first"
! grep -q "of yesterday" "$log" || Fail "The old log wasn't deleted"
[ ! -s "$work/terminal" ] || Fail "The game has printed something to the terminal"
