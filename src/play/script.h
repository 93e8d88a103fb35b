// Play scripts: a player's hands, written down. Every level has one, and the tests win the level with it.
//
//   tap Switch                    one tap; "tap Board/1 Board/3" are two, "tap 0 -5" is one on that point of the world
//   tap Box until gone            again and again, until it has left
//   tap Board 30 times            without a pause, and no more once the level is won. It goes with every gesture
//   tap Tiles/* until upright     each of them as often as it takes, where a tap turns it
//   drag Cup to Shelf             or "to 0 5", or "home", where the picture shows it. "drag Objects/* home" drags all
//   drag Cup to 0 5 to Shelf      the long way round
//   drag A B home and C to 0 5    out of a pile: whichever lies free goes first
//   fit Pieces to Places          drags each to the place that is called like it, until none can be touched any more
//   fit Toppings to Places by kind  the same, where the numbers in their names don't count
//   drag Cup home for 0.8         it is held there for so many seconds, and then let go
//   rub Brush over Dirt           until the game takes the brush, the dirt is gone or the level is won; "rub Dirt" does
//                                 it with the finger
//   hold Pump 2                   for so many seconds
//   trace A B C                   goes down on the first and on through the others, and is lifted on the last
//   turn Ring 90                  leads it around its middle by so many degrees, counter-clockwise
//   pull down                     or up, left, right: slowly, from the middle of the screen; "pull Lid up" from there
//   swipe Ball up                 the same as a flick: the finger moves and is lifted within one frame
//   pull Ball to Pin              the finger goes there, whether the thing follows or not; "by 0 -300" counts
//                                 pixels of a phone that is 2436 high
//   swipe Ball to Pin in 0.2      a throw: it gathers speed for so many seconds. "in" goes with every swipe
//   swipe Ball up until won       again and again, where luck has a say. "to Pins/*" aims at one after the other
//   slide Pot until Hole meets Peg  strokes it sideways, again and again, until the one is right above the other
//   steer Car to Gate             as with a joystick: the finger leans the way that it shall go. "steer Car over Coins"
//                                 leads it to the nearest of them, until none is left
//   guard Balloon with Shield     strikes aside what comes near it, until the level is over, or "for 3" seconds
//   hunt Mole                     waits until one of that name shows itself, and taps it a moment later
//   dodge Wheel                   taps when nothing that sticks in it is in the way of a throw from below
//   sling Ball at Bricks          pulls back from it, away from the nearest of them, and lets go
//   flap Ball through Rings       keeps it up by taps, and drops it through each: to the end, or "for 3" seconds
//   pinch                         two fingers come together; "spread" is the other way round
//   pick duck duck frog           taps the topmost toy of that kind that lies free in a pile, one after another
//   match Targets                 picks toys in threes as long as a card there asks for one, and clears away what is
//                                 in the way
//   seek Card in Items            scrolls sideways to the one that is called like what the card shows, and taps it
//   follow Pointer                taps where that hand of a guide points
//   follow hand                   does what the hand over a level shows: a tap or a stroke
//   type Mochi                    on the keyboard
//   win                           the level that is played, as its own script does it
//   meddle 7 3                    from now on a second hand plays, too, as second_hand.h tells, with the seed 7. The
//                                 script waits for 3 gestures of it. With "within reach" nothing may get lost
//   alone                         it leaves
//   hurry 0                       until the next replay the script is played in a hurry; with 1 by an aimed finger,
//                                 with 2 by one that stays down and moves on after it has led a tool
//   replay                        the level begins anew, as after a tap on the button
//
//   see Level "12"                it is there, or comes soon, and has this text
//   gone Level                    it is not, or goes soon
//   ad watched                    the ad that shows is watched to its end; or "ad closed", too early
//   wait 2                        seconds
//   hours 24                      so many pass on the clock, at once
//   restart                       the game is killed, and started from its splash
//   kept Money 50                 the player has reached that before, as it is called in the saved game
//   language de                   the player has chosen another one for the device
//   called                        the callback that the screen was given
//   won
//   picture Alpaca                now it looks as lists of levels show it; without a name: all around the middle.
//                                 Several names are seen together
//   hint Drawer                   where no one moment shows it all: the hint is made of these, one below the other.
//                                 A hidden thing is shown for it
//   step 2                        now it looks as its second hint shows it, where a level has one for each step
//   only from the start           the script can't win from wherever a second hand has led; see rough_play.h
//
// A level begins by itself, unless the first line is "category WaterSort 2", "open AdsUnlockLevelView callback 12" or
// "restart".
// "Board/0" is the first thing on the board, "Board/last" the last, "Objects/*" all in it, one after another.
// A comment begins with #.
// Under a camera in space a point has three numbers: "tap 0 0 5".
// A line begins when the characters rest and its thing can be touched. It fails if an error is logged, or if a looping
// sound is left: one that nobody keeps, or that is heard when the level is over.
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
  bool mayFail = false;  // a second hand may have done it already: then it is passed over
};

struct Script {
  std::string file, name;  // its name is that of the level or the screen; without one it goes on with what runs
  std::vector<Line> lines;
};
Script ReadScript(const std::string& file);
Script ScriptFrom(const std::string& lines, const std::string& origin);  // which its failures name
std::string FindScript(const std::string& name);         // among the sources, unless it is a file itself
const std::map<std::string, std::string>& AllScripts();  // their files, by their names
bool BeginsByItself(const Script&);                      // else its first line begins it

// A name may be that of a level, of a scene or of a script.
std::string LevelNamed(const std::string& name);  // for a scene, the first level that is played in it; else the name
Script ReadScriptOf(const std::string& name);     // a level without one of its own has that of its scene
bool Begin(const std::string& name);  // the level or the scene, or what the script begins with. False: the log says why

// What went wrong, as "file:line: ..."; nothing: it was played to its end.
using BeforeLine = std::function<void(const Line&)>;
std::string Play(const Script&, Hand&, BeforeLine = {});
std::string PlayOn(const Script&, Hand&);  // its level is running already

}  // namespace play
#endif
