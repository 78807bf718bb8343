#pragma once

#include <functional>
#include <iosfwd>
#include <string>
#include <string_view>
#include <vector>

class Object;

// Plays the game by written commands, one a line, in virtual time. Touches and keys arrive as a player's do,
// so what is covered can't be tapped. A PATH is names joined by "/". Its beginning may be left out if only
// one visible object fits, and "#2" at its end takes the second of several, counting hidden ones. Words with
// blanks stand in quotes. A line that begins with "#" is a comment.
class Script {
public:
    explicit Script(std::ostream& out) : out_(out) {}

    // Both return false when a command fails. Error() then names the command and the cause, and after Run the
    // line's number.
    bool Run(std::istream& commands);
    bool Do(const std::string& line);
    const std::string& Error() const { return error_; }
    static bool CanTap(const std::string& path);  // Returns whether a finger would reach the object.

    static std::string Help();  // Lists the commands, one a line.

    // Commands that not every program can run. A command fails if its function is missing or returns false.

    // Changes the game's language.
    std::function<bool(const std::string& code)> setLanguage;
    // Shows one skill on the training field.
    std::function<bool(int skill, int awakenings, int monsters)> showSkill;
    // Lets a virtual player take over: a sensible one or, if `guided`, one who only does what the game tells
    // him. `diary` prints all that happens to him.
    std::function<bool(int minutes, bool guided, bool diary)> play;
    // Closes the game and comes back after `hours`.
    std::function<bool(float hours)> sleep;

private:
    // The words of a command's line that haven't been read yet.
    struct Words {
        std::string_view rest;
        std::string Next();  // Returns an empty text if no word is left.
        std::string Rest();  // Returns them all as one text, without quotes around it.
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
    bool ReadNumber(Words& words, float& number);
    // Refuses negative numbers. If no word is left, uses the default, or fails if that is negative.
    bool ReadAmount(Words& words, float& amount, float defaultAmount = -1);
    Object* Find(const std::string& path, bool preferTouchable = false);
    // Reads the number of a finger. The finger must be down, or up if `down` is false.
    bool ReadFinger(Words& words, bool down, int& finger);
    bool ReadKey(Words& words, int& key, bool& ctrl);
    bool Press(Object* object, int finger = 0);
    void PrintBelow(Object* object, int depth);

    std::ostream& out_;
    std::string error_;
};
