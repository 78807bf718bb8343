#pragma once

#include <string_view>

struct AdEvent;

// Reports events to the analytics services.
namespace Usage {

void ReportStart();
void ReportSignIn(std::string_view userId);
void ReportAttendance(int day);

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
void ReportClearedStage(int area, int stageNumber);  // Reports only the tenth and the twentieth.
void ReportAdCount(int count);                       // Reports only some totals.
void ReportPurchase(int offerId);

void ReportAdEvent(const AdEvent& event, std::string_view placement);
void ReportWatchedAd();
void ReportAdClick(std::string_view network, std::string_view placement);

}  // namespace Usage
