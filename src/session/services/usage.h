#pragma once

#include <string_view>

struct AdEvent;

// Reports events to the analytics services.
namespace Usage {

void OpenedGame();
void SignedIn(std::string_view userId);
void Attended(int day);

// Milestones and purchases. The game doesn't report these yet.
enum class Milestone { CheckedVersion, TriesGuest, IsGuest, TriesApple, IsApple, TriesGoogle, IsGoogle };
void Reached(Milestone milestone);
void ClearedArea(int area);
void ClearedStage(int area, int stageNumber);  // Reports only the tenth and the twentieth.
void WatchedAds(int count);                    // Reports only some totals.
void Bought(int offerId);

void Heard(const AdEvent& event, std::string_view placement);
void WatchedAd();
void ClickedAd(std::string_view network, std::string_view placement);

}  // namespace Usage
