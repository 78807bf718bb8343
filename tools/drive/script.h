#pragma once

#include <functional>
#include <iosfwd>
#include <string>
#include <string_view>
#include <vector>

class Object;

// Plays the game by written commands, one a line, in virtual time. Touches and keys go the way that a
// finger's go: what is covered can't be tapped. A PATH is names joined by "/"; its beginning may be left out
// where that is clear among what can be seen, and "#2" at its end takes the second of several. Words with
// blanks stand in quotes. After "#" at a line's beginning comes a comment.
class Script {
public:
    explicit Script(std::ostream& out) : out_(out) {}

    // Both are false when something doesn't hold; Error() then names the line, the command and the cause.
    bool Run(std::istream& commands);
    bool Do(const std::string& line);
    const std::string& Error() const { return error_; }
    static bool CanTap(const std::string& path);  // a finger would reach it now

    static std::string Help();  // the commands, one a line

    // Changes the game's language; false for an unknown one. Without it the command isn't there.
    std::function<bool(const std::string& code)> setLanguage;
    // Shows one skill on the training field; likewise.
    std::function<bool(int skill, int awakenings, int monsters)> showSkill;
    // Lets a sensible player take over, or one who only does what the game tells him; likewise.
    std::function<bool(int minutes, bool guided, bool diary)> play;
    // Closes the game and comes back after `hours`; likewise.
    std::function<bool(float hours)> sleep;

private:
    // What is left of a line. A word that isn't there is empty.
    struct Words {
        std::string_view rest;
        std::string Next();
        std::string Rest();  // all of it; quotes around it are taken off
    };
    struct Command {
        std::string_view name, usage;
        bool (Script::*run)(Words& words);
    };
    static const std::vector<Command> Commands;

    bool RunFor(Words& words);
    bool WaitFor(Words& words);
    bool Tap(Words& words);
    bool TapHastily(Words& words);
    bool Hold(Words& words);
    bool Drag(Words& words);
    bool PressFinger(Words& words);
    bool MoveFinger(Words& words);
    bool LiftFinger(Words& words);
    bool PointMouse(Words& words);
    bool TurnWheel(Words& words);
    bool PressKey(Words& words);
    bool HoldKey(Words& words);
    bool LiftKey(Words& words);
    bool Type(Words& words);
    bool Compose(Words& words);
    bool ShowKeyboard(Words& words);
    bool SetSafeMargin(Words& words);
    bool Back(Words& words);
    bool PrintText(Words& words);
    bool PrintTree(Words& words);
    bool Expect(Words& words);
    bool ExpectGone(Words& words);
    bool Shot(Words& words);
    bool SetLanguage(Words& words);
    bool SetScale(Words& words);
    bool ShowSkill(Words& words);
    bool Play(Words& words);
    bool Sleep(Words& words);

    bool Fail(std::string cause);
    bool Number(Words& words, float& number);
    bool Amount(Words& words, float& amount, float missing = -1);  // nothing below 0
    Object* Find(const std::string& path, bool toTouch = false);
    bool Finger(Words& words, bool down, int& finger);  // one that is down, or one that isn't
    bool Key(Words& words, int& key, bool& command);
    bool Press(Object* object, int finger = 0);
    void PrintBelow(Object* object, int depth);

    std::ostream& out_;
    std::string error_;
};
