#pragma once

#include <algorithm>
#include <vector>

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "data/records/answers/guild.h"
#include "data/records/api.h"
#include "engine/base/text.h"
#include "session/net/request.h"
#include "store/families/guild.h"
#include "tests/app/restart_fixture.h"

// Describes how a player sends a request. Steps are divided by "; ": a button to tap, a text to type, or
// "win" for the battle that has begun. The last step sends the request. `ask` sends a request that no
// button sends.
struct SentRequest {
    const char* path;
    const char* screen;  // "" is the main screen.
    const char* steps;
    Routine (*ask)(GameScreen& screen) = nullptr;
    eMoveType jump = eMoveType::None;  // Opens the right tab if no button does.
    void (*before)() = nullptr;        // Lets time pass, or other players act.
};

inline void AdvanceTime(TimeSpan time) {
    Clock::Advance(time.TotalSeconds());
    GameLoop::StepVirtual(5);
}

// Every request that the server carries out only once, even if it is repeated, has its row in one of these.
extern const std::vector<SentRequest> PersonalRequests, BattleRequests, SocialRequests, ResetRequests,
    DeleteRequests;

// Gives the player what PersonalRequests need.
void PrepareForRequests(Player& player);
// Lets the player reach what PersonalRequests claim.
void ReachGoals(GameServer& server);

enum class Meanwhile { Covered, Closed, Sleeping };

// Loses the answers of requests while the screen that asked is covered or closed, or while the game saves
// power. In the end the device must hold the same as the server.
class LostAnswersTest : public RestartFixture, public testing::WithParamInterface<Meanwhile> {
protected:
    void TearDown() override {
        Log::SetSink(nullptr);
        RestartFixture::TearDown();
    }

    // Enters as a rich player who repeats the first stage, which can't kill the hero.
    void EnterOnFirstStage() {
        EnterAs({.rich = true, .edit = [](Player& player) {
                     player.play.playUser->curStage = 101;
                     player.play.playUser->stageRepeat = true;
                 }});
    }
    template <class Answer>
    static Answer Fetch(const Endpoint<NoBody, Answer>& endpoint) {
        std::optional<Answer> answer;
        FetchInto(*Screens::Find("Bag"), answer, endpoint);
        EXPECT_TRUE(Until([&] { return answer.has_value(); }, 10));
        return answer.value_or(Answer());
    }

    static bool InStages() { return BattleManager::Type() == eBattleType::Stage; }
    static bool InBattle() { return !InStages() && BattleManager::CurrentBattle().flow.IsFighting(); }
    void Win() {
        // The player takes seven cards at the start of Horde Night and more at each level. The night gives a
        // reward only after some kills; fifty are enough.
        const std::string card = "CardTable/sheet/cards/card0";
        for (bool canWin = false; !canWin;) {
            ASSERT_TRUE(Until([&] { return InBattle() || Seen(card + "/front"); }, 20));
            if (Seen(card + "/front")) {
                ASSERT_NO_FATAL_FAILURE(Tap(card));
            } else {
                const std::string kills = Says("nightInfo/kills");
                canWin = kills.empty() || std::stoi(kills) >= 50;
                // The night counts kills, so there the hit must kill. The arcade and the raid count damage.
                BattleManager::CurrentBattle().combat.targets.Enemies().ApplyHit(
                    {kills.empty() ? BigInt(1'000'000) : BigInt::PowerOfTen(40)});
            }
            Run(0.6);
        }
        BattleManager::CurrentBattle().flow.Win();
    }
    void Step(const std::string& step) {
        if (step == "win") return Win();
        const bool command = step.starts_with("type ") || step.starts_with("key ");
        ASSERT_TRUE(Until([] { return !InputCover::IsOn() && !BattleManager::IsChanging(); }, 20));
        ASSERT_TRUE(script.Do(command ? step : "wait " + step + " 10")) << script.Error();
        if (!command) {
            ASSERT_TRUE(script.Do("tap " + step)) << script.Error();
        }
        Run(0.4);
    }
    // Opens the screen and sends the request, to whose answer `fault` happens.
    void Send(const SentRequest& sent, PathFault fault) {
        if (*sent.screen) Screens::Open(*FindScreenRow(sent.screen), {.jump = sent.jump});
        ASSERT_TRUE(Until([] { return !InputCover::IsOn(); }, 10));
        Run(0.3);
        // The guild's screen opens with the square. Its tabs appear in the hall.
        if (const std::string hall = "Guild/stage/square/world/houses/hall"; Seen(hall)) Tap(hall);
        const std::vector<std::string> steps = Text::Split(sent.steps, ';');
        for (size_t n = 0; n < steps.size(); ++n) {
            const bool last = n + 1 == steps.size();
            if (last) {
                fault.path = sent.path;
                if (fault.path.ends_with('/')) fault.path += '1';  // The steps choose 1 as the number there.
                SetFault(fault);
            }
            if (sent.ask) {
                sent.ask(*Screens::Find(*FindScreenRow(sent.screen)));
            } else {
                ASSERT_NO_FATAL_FAILURE(Step(std::string(Text::Trim(steps[n]))));
            }
        }
        // Some requests are only sent after an advertisement.
        ASSERT_TRUE(Until([] { return !Seen("AdCard"); }, 20));
    }
    // Covers or closes the screen that has sent the request, or opens the screen that saves power.
    void Hide(const SentRequest& sent) {
        if (GetParam() == Meanwhile::Closed && *sent.screen) Screens::ForceClose(*FindScreenRow(sent.screen));
        if (GetParam() == Meanwhile::Covered) {
            EXPECT_TRUE(Screens::Open("Holdings"));
        }
        if (GetParam() == Meanwhile::Sleeping) {
            EXPECT_TRUE(Screens::Open("Sleep"));
        }
    }
    void WakeUp() {
        if (Screens::IsOpen("Sleep")) Do("drag wake/track/handle 620 0");
    }
    void ComeBackToTheStages() {
        WakeUp();
        Screens::ForceClose("Presets");  // Otherwise it would ask about unsaved changes.
        const auto closeEverything = [this] {
            Views::CloseAll();
            // A night's report closes only by its button `send`.
            if (const std::string send = "NightReport/sheet/reward/send"; Script::CanTap(send)) Tap(send);
            return Views::TopCode() == 0 && !InputCover::IsOn();
        };
        const auto canLeave = [&] { return closeEverything() && (InStages() || InBattle()); };
        ASSERT_TRUE(Until(canLeave, 20)) << "stuck in view " << Views::TopCode();
        if (InBattle()) {
            Do("back");
            Tap("questionPopup/yes");
        }
        ASSERT_TRUE(Until([&] { return closeEverything() && InStages(); }, 20)) << "stuck in a battle";
    }

    // Returns the values that the guild's screen shows, without those that change by themselves.
    static std::string GuildPage(nGuildInfo info) {
        std::ranges::sort(info.guildMembers, {}, &cGuildMember::userCode);
        for (cGuildMember& member : info.guildMembers) {
            member.lastConnectAt = DateTime();
            member.totalAttend = 0;  // No page shows it.
        }
        const nGuildInfo page{
            .guildMembers = info.guildMembers, .playGuildSos = info.playGuildSos, .guildSos = info.guildSos};
        return Json::Write(page);
    }

    // Sends the request and loses its answer.
    void LoseAnswer(const SentRequest& sent) {
        if (sent.before) sent.before();
        lost = false;
        Log::SetMinLevel(LogLevel::Info);
        Log::SetSink([](LogLevel, std::string_view line) {
            lost = lost || line.find("can't be reached") != line.npos;
        });
        ASSERT_NO_FATAL_FAILURE(Send(sent, {.drop = true, .times = 1}));
        Hide(sent);
        EXPECT_TRUE(Until([] { return lost; }, 6)) << "no answer was lost. " << Says("messagePopup/message");
        Run(2);
        Log::SetSink(nullptr);
    }
    void LoseAnswers(const std::vector<SentRequest>& requests) {
        for (const SentRequest& sent : requests) {
            SCOPED_TRACE(sent.path);
            ASSERT_NO_FATAL_FAILURE(LoseAnswer(sent));
            ASSERT_NO_FATAL_FAILURE(ComeBackToTheStages());
            NoteMoment(sent.path, Fetch(Api::PlayData));
            if (const auto& guild = DataHandler::guild; guild.joined) {
                EXPECT_EQ(GuildPage({.guildMembers = guild.members,
                                     .playGuildSos = *guild.raidState,
                                     .guildSos = *guild.raid}),
                          GuildPage(Fetch(Api::GuildInfo)));
            }
        }
        CheckMoments();
    }

private:
    template <class Answer>
    static Routine FetchInto(GameScreen& screen, std::optional<Answer>& answer,
                             Endpoint<NoBody, Answer> endpoint) {
        Request request(screen);
        answer = co_await request.Send(endpoint);
    }

    static inline bool lost = false;  // Whether the client has reported the lost answer.
};
