#pragma once

#include <string_view>

struct AdEvent;

// Reports events to the analytics services.
namespace Usage {

void ReportStart();
void ReportSignIn(std::string_view userId);
void ReportAttendance(int day);  // Reports for which day the player has claimed a gift.

// The game doesn't call the functions of this group yet. They report milestones, progress and purchases.
enum class Milestone {
    CheckedVersion,
    StartedGuestSignIn,
    SignedInAsGuest,
    StartedAppleSignIn,
    SignedInByApple,
    StartedGoogleSignIn,
    SignedInByGoogle
};
void ReportMilestone(Milestone milestone);
void ReportClearedArea(int area);
void ReportClearedStage(int area, int stageNumber);  // Reports only stages 10 and 20 of an area.
void ReportAdCount(int watchedAds);                  // Reports only some counts, such as 5 and 10.
void ReportPurchase(int offerId);

void ReportAdEvent(const AdEvent& event, std::string_view placement);
void ReportWatchedAd();
void ReportAdClick(std::string_view network, std::string_view placement);

}  // namespace Usage
