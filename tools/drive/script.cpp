/*
 * Runs a script of one-line commands against the game. Run reads the lines, and Do looks up the
 * first word in Commands and calls the method found there, which takes its arguments from the same
 * Words. The methods for touches, mouse and keys hand their events to Input and then step the game
 * by a frame, so that it can react before the next command. A method that fails leaves the cause
 * in error_ and returns false; Do and Run put the command and the line number before it, and the
 * script stops there.
 */
#include "tools/drive/script.h"

#include <fmt/format.h>

#include <algorithm>
#include <istream>
#include <ostream>

#include "engine/base/text.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/game_loop.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/double_tap_filter.h"
#include "engine/ui/touch_search.h"
#include "engine/ui/touches.h"
#include "tools/drive/sight.h"

namespace {

constexpr float FrameTime = 1 / 60.f;

void StepFrame() {
    // The first argument is the time to play and the second the length of a frame, so equal ones
    // play a single frame.
    GameLoop::StepVirtual(FrameTime, FrameTime);
}

void SlideFinger(Vec2 offset, int finger) {
    constexpr int Frames = 12;
    const Vec2 start = Input::TouchPosition(finger);
    for (int i = 1; i <= Frames; ++i) {
        // Each position is computed from the start, so rounding errors don't add up, and the last
        // step, 12/12, ends exactly at the offset. An offset of 120 points moves the finger by 10
        // points a frame.
        Input::MoveTouch(start + offset * (float(i) / Frames), finger);
        StepFrame();
    }
}

// Line breaks in a script, and in what it prints, are written as \n.
std::string EscapeLineBreaks(std::string_view text) {
    std::string line;
    for (char c : text) c == '\n' ? line += "\\n" : line += c;
    return line;
}

// Returns the visible objects that a path may mean. If there are none and `orHidden` is true, returns hidden
// ones, whose search takes many times as long. A path with "#2" at its end means only the second object,
// counting hidden ones.
std::vector<Object*> FindMatches(std::string_view path, bool orHidden) {
    int number = 0;
    size_t mark = path.rfind('#');
    // The mark is cut off only if a number follows it: "list/item#2" becomes "list/item" and 2,
    // while "a#b" stays a name.
    if (mark != path.npos && Text::ToInt(path.substr(mark + 1), number)) path = path.substr(0, mark);
    // A path that ended with "#0" has lost its mark by now and is searched for like one without a
    // number.
    if (number <= 0) {
        std::vector<Object*> seen = FindAllSeen(path);
        return seen.empty() && orHidden ? World::FindAll(path) : seen;
    }
    // Numbers count from 1 in the order of World::FindAll. The object may be hidden even if
    // `orHidden` is false, so callers that want a visible one must check that themselves.
    const std::vector<Object*> found = World::FindAll(path);
    if (number > int(found.size())) return {};
    return {found[number - 1]};
}

// Keys that no single character can name. ReadKey looks here first and otherwise takes a single
// character as its own code.
constexpr std::pair<std::string_view, int> KeyNames[] = {
    {"backspace", Input::Backspace},
    {"return", Input::Return},
    {"delete", Input::Delete},
    {"left", Input::ArrowLeft},
    {"right", Input::ArrowRight},
    {"up", Input::ArrowUp},
    {"down", Input::ArrowDown},
    {"home", Input::Home},
    {"end", Input::End},
    {"space", ' '},
};

bool IgnoresTap(Vec2 position) {
    // Asks about the widget that a touch at this point would hit, which may be another than the
    // object the script named.
    return DoubleTapFilter::ShouldIgnore(position, FindTouchedWidget(Touches::FindObjectAt(position)));
}

bool IsAnySeen(const std::string& path) {
    // CanBeSeen is still needed here, because a path with a number yields its object even when
    // that is hidden.
    return std::ranges::any_of(FindMatches(path, false), CanBeSeen);
}

}  // namespace

// Help prints the rows in this order. Both Help and Do write the usage after the name and a blank,
// so it begins with the arguments, or with the colon if there are none. A new command needs a row
// here and a method that takes exactly its own words.
const std::vector<Script::Command> Script::Commands = {
    {"run", "SECONDS: plays on", &Script::RunFor},
    {"wait", "PATH [SECONDS]: plays on until that can be seen, for SECONDS (30) at most", &Script::WaitFor},
    {"tap", "PATH: touches it for a moment", &Script::Tap},
    {"twice",
     "PATH SECONDS [TIMES]: taps TIMES times (2) at the same point, SECONDS apart, and prints what each tap "
     "hit",
     &Script::TapHastily},
    {"hold", "PATH SECONDS: touches it for longer", &Script::Hold},
    {"drag", "PATH DX DY: touches it and moves the finger by that many points", &Script::Drag},
    {"press", "FINGER PATH: puts a further finger (1 to 9) on it, which stays there", &Script::PressFinger},
    {"move", "FINGER DX DY: moves that finger", &Script::MoveFinger},
    {"lift", "FINGER: takes it away", &Script::LiftFinger},
    {"mouse", "PATH: moves the mouse onto it and presses nothing", &Script::PointMouse},
    {"wheel", "PATH NOTCHES: moves the mouse onto it and turns the wheel, down if negative",
     &Script::TurnWheel},
    {"key", "KEY: presses a, 1, left, home, return, ctrl+v … for a moment", &Script::PressKey},
    {"hold-key", "KEY: presses it, and it stays down", &Script::HoldKey},
    {"lift-key", "KEY: lets it go", &Script::LiftKey},
    {"type", "PATH TEXT: taps a field and types at its end; a final \\n is the Return key", &Script::Type},
    {"compose", "TEXT: sets what an input method is composing in the field that is typed into",
     &Script::Compose},
    {"keyboard", "POINTS: a phone's keyboard covers that much of the screen", &Script::ShowKeyboard},
    {"back", ": presses the back key", &Script::Back},
    {"text", "PATH: prints what it says", &Script::PrintText},
    {"tree", "[PATH]: prints the objects below and what they show", &Script::PrintTree},
    {"expect", "PATH TEXT: fails unless it can be seen and says that", &Script::Expect},
    {"expect-gone", "PATH: fails when that can be seen", &Script::ExpectGone},
    {"shot", "FILE: writes a PNG of the screen, or a JPEG if the name ends with .jpg", &Script::Shot},
    {"language", "CODE: changes the language (EN, KO, JA, TW)", &Script::SetLanguage},
    {"scale", "X: lets game time run X times as fast", &Script::SetScale},
    {"skill", "ID [AWAKENINGS] [MONSTERS]: after --enter, casts it alone on the training field",
     &Script::ShowSkill},
    {"play",
     "MINUTES [guided] [diary]: after --enter, a virtual player takes over, and his progress is printed. "
     "guided: he only does what the game tells him; diary: prints all that happens to him",
     &Script::Play},
    {"sleep", "HOURS: after --enter, closes the game for that long and comes back into it", &Script::Sleep},
};

std::string Script::Help() {
    std::string help;
    for (const Command& command : Commands) help += fmt::format("  {} {}\n", command.name, command.usage);
    return help +
           "A PATH is names joined by \"/\", in quotes when it has blanks; #2 at its end takes the second, "
           "counting hidden ones.\n";
}

std::string Script::Words::Next() {
    rest = Text::Trim(rest);
    // For a quoted word the end is the closing quote, otherwise the next blank: from "my
    // list/item" 5, with its quotes, come my list/item and then 5. Without a closing quote, all
    // that is left becomes one word and keeps its opening quote. When nothing is left, the word is
    // empty.
    size_t end = rest.starts_with('"') ? rest.find('"', 1) : rest.find(' ');
    bool quoted = rest.starts_with('"') && end != rest.npos;
    std::string word(quoted ? rest.substr(1, end - 1) : rest.substr(0, end));
    rest = end == rest.npos ? std::string_view{} : rest.substr(end + 1);
    return word;
}

std::string Script::Words::Rest() {
    // Emptying `rest` tells Do that no words are left over. One pair of outer quotes is removed,
    // so a text can begin or end with blanks; quotes inside it stay.
    std::string_view all = Text::Trim(std::exchange(rest, {}));
    if (all.size() >= 2 && all.starts_with('"') && all.ends_with('"')) all = all.substr(1, all.size() - 2);
    return std::string(all);
}

bool Script::CanTap(const std::string& path) {
    // Only asks: it plays no frame and sets no error. One touchable match is enough, even where
    // Find would refuse because several remain.
    return std::ranges::any_of(FindMatches(path, false),
                               [](Object* object) { return Obstacle(object).empty(); });
}

bool Script::Run(std::istream& lines) {
    std::string line;
    // Blank lines and comments count too, so that the number is that of the line in the script.
    for (int number = 1; std::getline(lines, line); ++number)
        if (!Do(line)) {
            error_ = fmt::format("line {}: {}", number, error_);
            return false;
        }
    return true;
}

bool Script::Do(const std::string& line) {
    std::string_view trimmed = Text::Trim(line);
    if (trimmed.empty() || trimmed.starts_with('#')) return true;
    Words words{trimmed};
    std::string name = words.Next();
    auto command = std::ranges::find(Commands, name, &Command::name);
    if (command == Commands.end()) {
        error_ = fmt::format("{}: there is no such command", name);
        return false;
    }
    bool succeeded = (this->*command->run)(words);
    // Leftover words are noticed only after the command has run, so its effects remain: "back now"
    // presses the back key and then fails. If the command itself failed, its own cause is kept.
    if (succeeded && !Text::Trim(words.rest).empty())
        succeeded =
            Fail(fmt::format("\"{}\" is too much: {} {}", Text::Trim(words.rest), name, command->usage));
    if (!succeeded) error_ = fmt::format("{}: {}", trimmed, error_);
    return succeeded;
}

// Returns false so that a caller can set the cause and give up in one expression, as in `condition
// || Fail(cause)`.
bool Script::Fail(std::string cause) {
    error_ = std::move(cause);
    return false;
}

bool Script::ReadNumber(Words& words, float& number) {
    std::string word = words.Next();
    return Text::ToFloat(word, number) || Fail(fmt::format("\"{}\" is no number", word));
}

bool Script::ReadAmount(Words& words, float& amount, float defaultAmount) {
    // A negative default means that the amount is required. With the default 30, "wait PATH" takes
    // 30, but a word that is there must still be a number.
    if (defaultAmount >= 0 && Text::Trim(words.rest).empty()) {
        amount = defaultAmount;
        return true;
    }
    return ReadNumber(words, amount) && (amount >= 0 || Fail(fmt::format("{} is negative", amount)));
}

// Prefers the best match: every popup has a button "close", but "tap close" means that of the topmost one.
Object* Script::Find(const std::string& path, bool preferTouchable) {
    // Hidden objects are found only if no visible one matches, so a caller that needs a visible
    // one has to check the result.
    std::vector<Object*> found = FindMatches(path, true);
    // Narrows the choice only if some of several matches fit; otherwise all of them stay, so a
    // preference alone can't make the search fail.
    auto prefer = [&found](const auto& fits) {
        std::vector<Object*> better;
        if (found.size() > 1) std::ranges::copy_if(found, std::back_inserter(better), fits);
        if (!better.empty()) found = better;
    };
    // Being touchable counts before having exactly this path. A covered object whose full path is
    // "close" gives way to a free "popup/close", and the second preference chooses only among what
    // the first has left.
    if (preferTouchable) prefer([](Object* object) { return Obstacle(object).empty(); });
    prefer([&](Object* object) { return object->Path() == path; });
    if (found.size() == 1) return found[0];
    // More than one is an error rather than a guess. The message lists up to 20 paths, from which
    // a longer and unique one can be taken.
    std::string cause = found.empty() ? "there is nothing of that name" : "it could mean";
    for (size_t i = 0; i < found.size() && i < 20; ++i) cause += "\n    " + found[i]->Path();
    Fail(cause);
    return nullptr;
}

bool Script::ReadFinger(Words& words, bool down, int& finger) {
    const std::string word = words.Next();
    // Finger 0 is refused because Tap, Hold and Drag use it themselves. `down` is the state that
    // the command needs: false to put a finger on something, true to move or lift it.
    if (!Text::ToInt(word, finger) || finger < 1 || finger >= Input::MaxFingers)
        return Fail(fmt::format("\"{}\" is no finger", word));
    return Input::IsFingerDown(finger) == down ||
           Fail(down ? "that finger isn't down" : "that finger is down already");
}

bool Script::Press(Object* object, int finger) {
    // A player waits until a sliding button stands still, and doesn't tap twice within a moment.
    const Ref<Object> target = object;
    // Waits for half a second at most, then up to 40 frames for the double tap filter. If the time
    // runs out, the press goes ahead at the place where the object is then.
    for (int frames = 0; frames < 30 && target && IsSliding(object); ++frames) StepFrame();
    for (int frames = 0; frames < 40 && target && IgnoresTap(ScreenPosition(object)); ++frames) StepFrame();
    if (!target) return Fail("it is gone");
    // Checked after the waiting, since something may have covered the object meanwhile. The finger
    // stays down on success, and lifting it is up to the caller.
    if (std::string obstacle = Obstacle(object); !obstacle.empty()) return Fail(obstacle);
    Input::PressTouch(ScreenPosition(object), finger);
    StepFrame();
    return true;
}

bool Script::RunFor(Words& words) {
    float seconds;
    if (!ReadAmount(words, seconds)) return false;
    GameLoop::StepVirtual(seconds, FrameTime);
    return true;
}

bool Script::WaitFor(Words& words) {
    std::string path = words.Next();
    float seconds;
    if (!ReadAmount(words, seconds, 30)) return false;
    // Looks before it plays, so something that can already be seen costs no time, and with 0
    // seconds there is just one look.
    for (float elapsed = 0; !IsAnySeen(path); elapsed += FrameTime) {
        if (elapsed >= seconds) return Fail(fmt::format("it can't be seen after {} seconds", seconds));
        StepFrame();
    }
    return true;
}

bool Script::Tap(Words& words) {
    Object* object = Find(words.Next(), true);
    if (!object || !Press(object)) return false;
    Input::ReleaseTouch();
    StepFrame();
    return true;
}

// Taps like a hasty finger, which doesn't wait until a button can be tapped.
bool Script::TapHastily(Words& words) {
    constexpr float touchSeconds = 0.05f;
    const Object* object = Find(words.Next(), true);
    float seconds, times;
    if (!object || !ReadAmount(words, seconds) || !ReadAmount(words, times, 2)) return false;
    // The point is fixed once, so later taps hit whatever has come there in the meantime, even if
    // the button has moved or a popup has opened.
    const Vec2 position = ScreenPosition(object);
    for (int tap = 1; tap <= int(times); ++tap) {
        const Component* widget = FindTouchedWidget(Touches::FindObjectAt(position));
        const std::string name = widget ? widget->object->Path() : "nothing";
        Input::PressTouch(position);
        StepFrame();
        const bool hit = widget && Touches::IsPressed(widget->object);
        out_ << fmt::format("tap {}: {}{}\n", tap, name, hit || !widget ? "" : ", which ignored it");
        GameLoop::StepVirtual(touchSeconds, FrameTime);
        Input::ReleaseTouch();
        StepFrame();
        // The press and the release take a frame each on top of the 0.05 seconds of touch, so that
        // much is taken off the pause. For 0.2 seconds, about 0.117 remain. Below roughly 0.083
        // seconds the pause is 0, and the taps can't follow each other any faster.
        GameLoop::StepVirtual(std::max(seconds - touchSeconds - 2 * FrameTime, 0.f), FrameTime);
    }
    return true;
}

bool Script::Hold(Words& words) {
    Object* object = Find(words.Next(), true);
    float seconds;
    if (!object || !ReadAmount(words, seconds) || !Press(object)) return false;
    GameLoop::StepVirtual(seconds, FrameTime);
    Input::ReleaseTouch();
    StepFrame();
    return true;
}

bool Script::Drag(Words& words) {
    Object* object = Find(words.Next(), true);
    Vec2 offset;
    // Press comes last, so a wrong number fails before a finger is down. The offsets may be
    // negative, hence ReadNumber and not ReadAmount.
    if (!object || !ReadNumber(words, offset.x) || !ReadNumber(words, offset.y) || !Press(object))
        return false;
    SlideFinger(offset, 0);
    Input::ReleaseTouch();
    StepFrame();
    return true;
}

bool Script::PressFinger(Words& words) {
    int finger;
    // Must be read first, as the finger stands before the path in the command.
    if (!ReadFinger(words, false, finger)) return false;
    Object* object = Find(words.Next(), true);
    return object && Press(object, finger);
}

bool Script::MoveFinger(Words& words) {
    int finger;
    Vec2 offset;
    if (!ReadFinger(words, true, finger) || !ReadNumber(words, offset.x) || !ReadNumber(words, offset.y))
        return false;
    SlideFinger(offset, finger);
    return true;
}

bool Script::LiftFinger(Words& words) {
    int finger;
    if (!ReadFinger(words, true, finger)) return false;
    Input::ReleaseTouch(false, finger);
    StepFrame();
    return true;
}

bool Script::PointMouse(Words& words) {
    const Object* object = Find(words.Next(), true);
    if (!object) return false;
    Input::MoveMouse(ScreenPosition(object));
    StepFrame();
    return true;
}

bool Script::TurnWheel(Words& words) {
    float notches = 0;
    // PointMouse takes the path from `words`, which leaves the notches as the next word. It also
    // plays a frame, so the mouse is in place before the wheel turns.
    if (!PointMouse(words) || !ReadNumber(words, notches)) return false;
    Input::TurnWheel({0, notches});
    StepFrame();
    return true;
}

bool Script::ReadKey(Words& words, int& key, bool& ctrl) {
    const std::string word = words.Next();
    std::string_view name = word;
    ctrl = name.starts_with("ctrl+");
    if (ctrl) name.remove_prefix(5);
    const auto named = std::ranges::find(KeyNames, name, &std::pair<std::string_view, int>::first);
    if (named != std::end(KeyNames))
        key = named->second;
    else if (name.size() == 1)
        key = static_cast<unsigned char>(name[0]);
    else
        return Fail(fmt::format("\"{}\" is no key", word));
    return true;
}

bool Script::HoldKey(Words& words) {
    int key;
    bool ctrl;
    if (!ReadKey(words, key, ctrl)) return false;
    Input::PressKey(key, ctrl);
    // Pressing a key and typing its character are separate events, and a printable key needs both.
    // With ctrl it is a shortcut, and ctrl+v must not put a "v" into the field.
    if (!ctrl && key >= ' ' && key < Input::Delete) Input::Type(std::string(1, char(key)));
    StepFrame();
    return true;
}

bool Script::LiftKey(Words& words) {
    int key;
    bool ctrl;
    if (!ReadKey(words, key, ctrl)) return false;
    // The ctrl that ReadKey found plays no part here: "lift-key v" also lifts what "hold-key
    // ctrl+v" has pressed.
    if (!Input::IsKeyDown(key)) return Fail("that key isn't down");
    Input::ReleaseKey(key);
    StepFrame();
    return true;
}

bool Script::PressKey(Words& words) {
    // HoldKey uses up the word, so LiftKey reads the same key from a copy. Do looks for leftovers
    // in the original.
    Words same = words;
    return HoldKey(words) && LiftKey(same);
}

bool Script::Type(Words& words) {
    // Takes the path from `words`, so that Rest below returns the text alone.
    if (!Tap(words)) return false;
    if (!IsTyping()) return Fail("it takes no text");
    // The tap may have put the cursor into the middle of the text, and End moves it behind the
    // last character before anything is typed.
    Input::PressKey(Input::End);
    Input::ReleaseKey(Input::End);
    std::string text = words.Rest();
    // In a script the line break is two characters, a backslash and an n, so two are cut off:
    // hello\n types "hello" and then presses Return. Anywhere but at the end they are typed as
    // they stand.
    bool enter = text.ends_with("\\n");
    if (enter) text.resize(text.size() - 2);
    if (!text.empty()) Input::Type(text);
    // The text gets a frame of its own before Return is pressed.
    StepFrame();
    if (!enter) return true;
    Input::PressKey(Input::Return);
    Input::ReleaseKey(Input::Return);
    StepFrame();
    return true;
}

bool Script::Compose(Words& words) {
    if (!IsTyping()) return Fail("no field is typed into");
    Input::SetComposition(words.Rest());
    StepFrame();
    return true;
}

bool Script::ShowKeyboard(Words& words) {
    float height;
    if (!ReadAmount(words, height)) return false;
    Screen::SetKeyboardHeight(height);
    StepFrame();
    return true;
}

bool Script::Back(Words&) {
    Input::PressBack();
    StepFrame();
    return true;
}

bool Script::PrintText(Words& words) {
    Object* object = Find(words.Next());
    if (!object) return false;
    // Also works for a hidden object if no visible one matches.
    out_ << EscapeLineBreaks(TextOf(object)) << '\n';
    return true;
}

bool Script::PrintTree(Words& words) {
    std::string path = words.Next();
    if (path.empty()) {
        // The two roots aren't printed themselves. Their children have depth 0, so even hidden
        // ones among them are printed with what is below them.
        for (Object* root : {World::PersistentRoot(), World::SceneRoot()})
            for (int i = 0; i < root->ChildCount(); ++i) PrintBelow(root->Child(i), 0);
        return true;
    }
    Object* object = Find(path);
    if (!object) return false;
    PrintBelow(object, 0);
    return true;
}

// Prints a hidden object without its children, unless it is on the top level of what is printed.
void Script::PrintBelow(Object* object, int depth) {
    out_ << std::string(size_t(depth) * 2, ' ') << object->Name() << EscapeLineBreaks(Description(object))
         << '\n';
    if (!object->IsActiveSelf() && depth > 0) return;
    for (int i = 0; i < object->ChildCount(); ++i) PrintBelow(object->Child(i), depth + 1);
}

bool Script::Expect(Words& words) {
    Object* object = Find(words.Next());
    if (!object) return false;
    // The text is escaped before it is compared, so a line break on the screen matches the \n of
    // the script. The two must be equal; a part isn't enough.
    std::string expected = words.Rest(), text = EscapeLineBreaks(TextOf(object));
    // Find may have returned a hidden object, which mustn't pass even if its text is right.
    if (!CanBeSeen(object)) return Fail("it can't be seen");
    return text == expected || Fail(fmt::format("it says \"{}\"", text));
}

bool Script::ExpectGone(Words& words) {
    // Looks just once and doesn't wait. A path that matches nothing passes as well, so a misspelt
    // one goes unnoticed.
    return !IsAnySeen(words.Next()) || Fail("it can be seen");
}

bool Script::Shot(Words& words) {
    return Renderer::SaveScreenshot(words.Rest()) || Fail("the picture can't be written");
}

bool Script::SetLanguage(Words& words) {
    std::string code = words.Next();
    // setLanguage, showSkill, play and sleep may be unset, so each is tested before it is called.
    if (!setLanguage) return Fail("this scene has one language only");
    if (!setLanguage(code)) return Fail("there is no such language");
    StepFrame();
    return true;
}

bool Script::ShowSkill(Words& words) {
    float skill = 0, awakenings = 0, monsters = 0;
    // The amounts are told apart by their places alone: whoever gives a number of monsters must
    // give the awakenings too. Without them there are 0 awakenings and 10 monsters.
    if (!ReadAmount(words, skill) || !ReadAmount(words, awakenings, 0) || !ReadAmount(words, monsters, 10))
        return false;
    return (showSkill && showSkill(int(skill), int(awakenings), int(monsters))) ||
           Fail("the hero didn't cast that skill");
}

bool Script::Play(Words& words) {
    float minutes = 0;
    if (!ReadAmount(words, minutes)) return false;
    std::string option = words.Next();
    const bool guided = option == "guided";
    // "guided" has to stand before "diary". In the other order the word is left over, and Do
    // reports it only after the whole play is over.
    if (guided) option = words.Next();
    if (!option.empty() && option != "diary") return Fail(fmt::format("\"{}\" is not \"diary\"", option));
    // After the check above, an option that isn't empty can only be "diary". Fractions of a minute
    // are dropped: 2.5 plays 2.
    return (play && play(int(minutes), guided, !option.empty())) || Fail("the game hasn't begun");
}

bool Script::Sleep(Words& words) {
    float hours = 0;
    // Unlike the minutes of Play, the hours keep their fraction, so "sleep 0.5" is half an hour.
    return ReadAmount(words, hours) && ((sleep && sleep(hours)) || Fail("the game hasn't begun"));
}

bool Script::SetScale(Words& words) {
    float scale;
    if (!ReadAmount(words, scale)) return false;
    Time::SetScale(scale);
    return true;
}
