// Play scripts: commands for a simulated player. Every level has a script, and the tests win the level with it.
//
//   tap Switch                    one tap; "tap Board/1 Board/3" taps two nodes, "tap 0 -5" a point in world space
//   tap Box until gone            again and again, until the box has disappeared
//   tap Board 30 times            or until the level is won. Works with every gesture
//   tap Tiles/* until upright     taps each tile, which a tap rotates, until it is upright
//   drag Cup to Shelf             or "to 0 5", or "home": its position in the drawing. "drag Objects/* home" drags all
//   drag Cup to 0 5 to Shelf      with a detour
//   drag A B home and C to 0 5    from a pile: nodes that nothing covers go first
//   fit Pieces to Places          drags each piece to the place with its name, until none can be touched any more
//   fit Toppings to Places by kind  ignores the numbers in the names: "Tomato1" fits "Tomato2", too
//   drag Cup home for 0.8         holds it there for 0.8 seconds before the finger is lifted
//   rub Brush over Dirt           until the level takes the brush, the dirt is gone or the level is won;
//                                 "rub Dirt" rubs with the finger
//   hold Pump 2                   presses the pump for 2 seconds
//   trace A B C                   the finger goes down on A, moves over B, and is lifted on C
//   turn Ring 90                  the finger circles around the ring's centre: 90 degrees counter-clockwise
//   pull down                     or up, left, right: slowly, across the screen's middle; "pull Lid up" from the lid
//   swipe Ball up                 like "pull", but as a flick: the finger moves and is lifted within one frame
//   pull Ball to Pin              moves the finger to the pin, even without the ball; "by 0 -300" is an offset in
//                                 pixels of a phone that is 2436 pixels high
//   swipe Ball to Pin in 0.2      a throw: the finger accelerates for 0.2 seconds. "in" works with every swipe
//   swipe Ball up until won       again and again, for levels that need luck. "to Pins/*" aims at another pin each time
//   slide Pot until Hole meets Peg  strokes the pot sideways until the hole has the same x as the peg
//   steer Car to Gate             like a joystick: the finger is moved away from its start in the direction to go.
//                                 "steer Car over Coins" steers to the nearest coin, until none is left
//   guard Balloon with Shield     keeps obstacles away from the balloon, until the level is over, or "for 3" seconds
//   hunt Mole                     waits until a node of that name appears, and taps it a moment later
//   dodge Wheel                   presses the screen, and lifts the finger when nothing that sticks in the wheel is in
//                                 the way of a throw from below
//   sling Ball at Bricks          pulls the ball back, away from the nearest brick, and lifts the finger
//   flap Ball through Rings       taps to keep the ball up, drops it through the rings, to the end or "for 3" seconds
//   pinch                         two fingers move together; "spread" moves them apart
//   pick duck duck frog           taps toys in a pile, one after another: each time the topmost free one of that kind
//   match Targets                 picks toys in threes until no card in Targets asks for a toy any more. Also picks
//                                 toys that are in the way
//   seek Card in Items            scrolls sideways to the item that the card shows, and taps it
//   follow Pointer                taps where the guide hand of that name points
//   follow hand                   does what any visible guide hand shows: a tap or a stroke
//   type Mochi                    on the keyboard
//   win                           wins the current level with its own script
//   meddle 7 3                    from now on a second hand plays, too (see second_hand.h), with the random seed 7. The
//                                 script waits for 3 of its gestures. "within reach": fails if something gets lost
//   alone                         removes the second hand
//   hurry 0                       plays in a hurry until the next replay. 1: aims with the finger instead of the node;
//                                 2: the finger stays down and keeps moving after it has led a tool
//   replay                        restarts the level, as the replay button does
//
//   see Level "12"                the node is visible, or soon will be, and has this text
//   gone Level                    the node is hidden or destroyed, or soon will be
//   ad watched                    watches the current ad to its end; "ad closed" closes it too early
//   wait 2                        seconds
//   hours 24                      advances the clock at once
//   restart                       kills the game, and starts it with the splash screen
//   kept Money 50                 sets the value with the key "Money" in the saved game
//   language de                   the player chooses a language other than the device's
//   called                        the screen has called the callback that it was opened with
//   won                           the level is won, or soon will be
//   picture Alpaca                takes the picture for the level's tile now, with the alpaca in the centre; without a
//                                 name, with the usual part of the screen. Several names are shown together
//   hint Drawer                   adds a picture of the drawer to the level's hint, below those of earlier
//                                 "hint" lines. For levels that never show the whole solution at once. Hidden nodes
//                                 are made visible for the picture
//   step 2                        takes the second hint picture now, in levels that have one for each step
//   only from the start           the script can't win after a second hand has changed the level; see rough_play.h
//
// The level starts before the first line, unless that is "category WaterSort 2", "open AdsUnlockLevelView callback 12"
// or "restart".
// "Board/0" is the first child of the board, "Board/last" the last; "Objects/*" means all visible children, in turn.
// A comment begins with #.
// In 3D levels a point has three numbers: "tap 0 0 5".
// A line begins when all characters are at rest and its node can be touched. It fails if an error is logged, or if a
// looping sound was forgotten: its handle is lost, or it continues after the level.
#ifndef PLAY_SCRIPT_H
#define PLAY_SCRIPT_H

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "play/hand.h"

namespace play {

struct Line {
  int number = 0;
  std::string text;
  std::vector<std::string> words;
  bool mayFail = false;  // skipped if it fails: a second hand may have done it already
};

struct Script {
  std::string file, name;  // `name` is the level or screen to start; "" continues what is running
  std::vector<Line> lines;
};
Script ReadScript(const std::string& file);
Script ScriptFrom(const std::string& lines, const std::string& origin);  // failures name `origin` as their file
std::string FindScript(const std::string& name);  // the path of a script, by its name; a path is returned unchanged
const std::map<std::string, std::string>& AllScripts();  // paths by names
bool BeginsByItself(const Script&);                      // false if its first line says what to start

// In these functions the name may be that of a level, of a scene or of a script. For a scene, LevelNamed returns a
// level that is played in it, preferably one with a script. It returns any other name unchanged.
std::string LevelNamed(const std::string& name);
Script ReadScriptOf(const std::string& name);  // a level without its own script gets that of its scene
// Starts the level or scene, or what the script's first line says. Returns false if that fails; the log says why.
bool Begin(const std::string& name);

// Plays the script. Returns a failure as "file:line: ...", or "" if the script was played to its end.
using BeforeLine = std::function<void(const Line&)>;
std::string Play(const Script&, Hand&, BeforeLine = {});
std::string PlayOn(const Script&, Hand&);  // plays it in the level that is running

}  // namespace play
#endif
