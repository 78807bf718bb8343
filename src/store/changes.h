#pragma once

#include <functional>

#include "engine/base/hold.h"

// The kinds of changes that the store reports. A screen listens to the changes of what it shows.
enum class Change {
    Currency,      // The value is the currency's id, or 0 if any may have changed.
    Experience,    // The player's level, or the experience within it.
    LevelUp,       // The value is the new level.
    CurrentStage,  // A stage was won, lost or selected. The value is 1 after a first win.
    Strength,      // The totals of the hero's stats.
    EquippedPets,  // The pet set in use, or the pets in a set.
    Robots,        // A robot was gained, enhanced or leveled up.
    Dungeons,      // A dungeon was played or swept, or its loadout changed. The value is its eBattleType.
    Skills,        // The skills that the player owns, their levels or awakenings, or the skill sets.
    Looks,         // The hero's outfit, weapon skin or mask.
    Events,        // New events, banners, gift boards, passes and offers have replaced ended ones.
    UpdateNotice   // The value is 1 while a coming maintenance is announced.
};

// Receives changes until it is destroyed. Screens keep it as a member.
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

ListenerGuard Listen(Change change, std::function<void(int value)> callback);
void Report(Change change, int value = 0);

}  // namespace Changes

// DataHandler is the store: all that the client knows of the player and of the master tables. Verbs of its
// functions:
//   Load…Table  stores the rows of a master table.
//   Set…State   stores the player's state of something, as an answer brings it.
//   Get…, Add…, Spend…  read and change single values.
// docs/architecture.md tells more about them under "Words".
//
// Call the functions below after a change. The store's own functions do so by themselves.
namespace DataHandler {

// Marks values that the device owns as changed. They are written to their files at the end of the frame and
// sent to the server with the next save.
void MarkHoldingsChanged();
// Marks counters as changed. They have files of their own, because they change with every kill.
void MarkCountersChanged();
// Calculates the hero's strength, and reports Change::Strength if it is different.
void RefreshStrength();
// Delays this until the hold ends, because calculating it anew for each of many changes takes long.
[[nodiscard]] Hold DelayStrength();

}  // namespace DataHandler
