#pragma once

#include <functional>

// What the store reports after a change. Screens listen to what they show.
enum class Change {
    Currency,     // value: its id, or 0 where any may have changed
    Experience,   // the player's level or its bar
    LevelUp,      // value: the new level
    StageMove,    // a stage was won, lost or chosen; value: 1 for a first win, else 0
    Strength,     // the hero's totals have changed
    WornPets,     // the pet preset in use, or its pets
    Robots,       // one was gained or has grown
    Dungeons,     // value: the battle type of the dungeon whose level or tickets have changed
    Skills,       // the skill preset in use, its skills, or the level or awakening of any skill
    Looks,        // the hero's outfit, weapon skin or mask
    MailCount,    // value: how many letters wait
    Events,       // events, banners, gift boards, passes and offers were replaced by the month's new ones
    UpdateNotice  // value: 1 while a coming maintenance is announced
};

// Ends the listening in its destructor; screens keep it as a member.
class [[nodiscard]] ListenerGuard {
public:
    ListenerGuard() = default;
    explicit ListenerGuard(int id) : id_(id) {}
    ListenerGuard(ListenerGuard&& other) noexcept : id_(other.id_) { other.id_ = 0; }
    ListenerGuard& operator=(ListenerGuard&& other) noexcept;
    ~ListenerGuard() { Stop(); }
    void Stop();

private:
    int id_ = 0;
};

namespace Changes {

ListenerGuard Listen(Change what, std::function<void(int value)> call);
void Report(Change what, int value = 0);

}  // namespace Changes

// Operations of the store call these after a change.
namespace DataHandler {

// Call this after changing a value that the device owns. It is written to its file at the end of the frame
// and sent to the server with the next save.
void NoteChange();
// The same for counters. They change with every kill, so they have files of their own.
void NoteCount();
// Adds up the hero's strength anew, and reports Change::Strength if it differs.
void RefreshStrength();

}  // namespace DataHandler
