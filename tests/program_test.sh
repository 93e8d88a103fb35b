#!/bin/bash
# program_test.sh CALMO: the real program as a newcomer meets it, in a window on a display of its own, with a mouse.
# It waits for lines of the log, however long they take.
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

# Until LINE COMMAND...: does it again and again, but ever more rarely, or a slow game would never catch up.
Until() {
  local tenths=2
  echo "Waiting for $1"
  until grep -q "$1" "$log"; do
    kill -0 "$game" || Fail "The game has ended"
    "${@:2}"
    sleep "$((tenths++))e-1"
  done
}

# Click X Y, in per cent from the upper left corner. The game is held meanwhile, so that the button is up again before
# it looks, as after a tap on a touchpad.
Click() {
  kill -STOP "$game"
  xdotool mousemove --window "$WINDOW" $((WIDTH * $1 / 100)) $((HEIGHT * $2 / 100)) click 1
  kill -CONT "$game"
}

HelpNeedsNoBuild() {
  cp "$(dirname "$0")/../play" "$work/play"
  "$work/play" sheet --help | grep -q "./play test NAME" || Fail "There is no help without a build"
}

WithoutItsPackageItSaysSo() {
  cp "$calmo" "$work/alone"
  FailsWith "pictures and sounds are missing" "$work/alone"
}

OfASaveThatCantBeReadItSaysSo() {
  mkdir -p "$work/unread/calmo/prefs"
  FailsWith "nothing that you do now will be saved" env XDG_DATA_HOME="$work/unread" DISPLAY= "$calmo"
}

OpenDisplay() {
  local number
  mkfifo "$work/display"
  Xvfb -displayfd 3 -screen 0 400x500x24 -noreset 3>"$work/display" &
  read -r number <"$work/display" || Fail "There is no display"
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
  wait "$game" || Fail "The game has ended badly"
}

HelpNeedsNoBuild
OpenDisplay
WithoutItsPackageItSaysSo
OfASaveThatCantBeReadItSaysSo
StartGame
PlayFirstLevel
FailsWith "running already" "$calmo"
CloseGame
grep -q FinishFirstLaunch "$log" || Fail "The second game has wiped the log of the first"
! grep -q "of yesterday" "$log" || Fail "The log was not begun anew"
[ ! -s "$work/terminal" ] || Fail "The terminal has heard something"
