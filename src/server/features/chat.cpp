/*
 * Keeps each server's chat in the database: lists messages, adds new ones and records reports
 * about them. Listing and sending end in the same query, so a player who sends a message also gets
 * what others wrote in the meantime. Sending and reporting need an open chat, strip the text
 * before they check its length, and are limited in how often a player can use them.
 */
#include "server/features/chat.h"

#include <algorithm>

#include "data/rules/chat_rules.h"
#include "data/rules/game_calendar.h"
#include "engine/base/text.h"
#include "engine/base/word_list.h"
#include "server/features/guild/guild_records.h"
#include "server/tables/master_tables.h"

namespace {

constexpr int MaxMessagesPerAnswer = 50, KeptMessages = 500;
constexpr int DaysShown = 7;  // Hides older messages, so that nobody answers players who left long ago.
constexpr double MinSecondsBetweenMessages = 2;
constexpr size_t MaxMessagesPerMinute = 10;
constexpr int64_t MaxReportsPerDay = 20;

bool IsOpen(const Call& call) {
    return call.card.stage >= call.tables.Data().constData->chatOpenStage;
}

bool IsLanguage(eLanguage language) {
    using enum eLanguage;
    return language == English || language == Japanese || language == Korean ||
           language == ChineseTraditional;
}

// Reads the newest rows first, so that the limit drops the oldest, and then reverses them. Of 80
// new messages, the device gets the last 50, oldest first. Name, icon and title come from the
// message's own row and stay as they were when it was sent; the code comes from the player's card.
nChatNews FindMessagesSince(const Call& call, int lastId) {
    nChatNews news;
    // Set even if nothing is new, so the answer has an empty list instead of none.
    auto& messages = news.messages.emplace();
    for (const auto& row : call.database.Run(
             R"(SELECT id, code, message.name, message.icon, message.title, language, text
                FROM chat_messages AS message JOIN player_cards USING (player)
                WHERE message.server = ? AND id > ? AND sent_at > ? ORDER BY id DESC LIMIT ?)",
             {call.server, lastId, call.now.AddDays(-DaysShown).Ticks(), MaxMessagesPerAnswer}))
        messages.push_back({.id = int(row.Number(0)),
                            .userCode = row.Text(1),
                            .playerName = row.Text(2),
                            .playerIcon = int(row.Number(3)),
                            .playerTitle = int(row.Number(4)),
                            .lang = static_cast<eLanguage>(row.Number(5)),
                            .msg = row.Text(6)});
    std::ranges::reverse(messages);
    return news;
}

// One query serves both limits: the number of rows is the count for the last minute, and the first
// row is the latest message. A message sent 1.5 seconds ago blocks the next one, a message sent
// exactly 2 seconds ago doesn't.
bool IsTooFast(const Call& call) {
    const auto times = call.database.Run(
        "SELECT sent_at FROM chat_messages WHERE server = ? AND player = ? AND sent_at > ? ORDER BY id DESC",
        {call.server, call.card.player, call.now.AddMinutes(-1).Ticks()});
    return times.size() >= MaxMessagesPerMinute ||
           (!times.empty() && DateTime(times[0].Number(0)) > call.now.AddSeconds(-MinSecondsBetweenMessages));
}

}  // namespace

Reply<nChatNews> Chat::ListMessages(Call& call) {
    return FindMessagesSince(call, call.pathNumber);
}

Reply<nChatNews> Chat::SendMessage(Call& call, const nChatMessageRequest& request) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    // Banned words are masked after stripping, because a stripped character could hide one.
    const std::string stripped = ChatRules::RemoveInvalidCharacters(request.msg);
    // A view into `stripped`, which must therefore live as long as `text` is used.
    const std::string_view text = Text::Trim(stripped);
    if (text.empty() || Text::Length(text) > ChatRules::MaxMessageLength || !IsLanguage(request.lang))
        return eErrorCode::INVALID_DATA;
    if (IsTooFast(call)) return eErrorCode::CHAT_TOO_OFTEN;
    call.database.Run(
        R"(INSERT INTO chat_messages (server, player, name, icon, title, language, text, sent_at)
           VALUES (?, ?, ?, ?, ?, ?, ?, ?))",
        {call.server, call.card.player, call.card.name, call.card.icon, call.card.title, int(request.lang),
         call.bannedWords.Masked(text), call.now.Ticks()});
    // The subquery skips the newest KeptMessages rows and finds the one after them, which is
    // deleted with all older ones of the server. If there are no more than 500 rows, it gives
    // NULL, the comparison isn't true, and nothing is deleted.
    call.database.Run(
        R"(DELETE FROM chat_messages WHERE server = ?1 AND id <= (
               SELECT id FROM chat_messages WHERE server = ?1 ORDER BY id DESC LIMIT 1 OFFSET ?2))",
        {call.server, KeptMessages});
    // A quest of the guild counts messages.
    if (GuildRecords::MembershipOf(call)) call.play().playRecordDaily->guildChatUse++;
    return FindMessagesSince(call, request.id);
}

Reply<nIdCnt> Chat::ReportMessage(Call& call, const nChatReport& report) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    // Makes its own string at once, because the stripped text is a temporary that ends with this
    // statement.
    const std::string note(Text::Trim(ChatRules::RemoveInvalidCharacters(report.msg)));
    if (std::ranges::count(ChatRules::ReportReasons, report.reason) == 0 ||
        Text::Length(note) > ChatRules::MaxReportNoteLength)
        return eErrorCode::INVALID_DATA;
    const auto messages = call.database.Run(
        R"(SELECT player, code, text FROM chat_messages AS message JOIN player_cards USING (player)
           WHERE message.server = ? AND id = ?)",
        {call.server, report.id});
    if (messages.empty()) return eErrorCode::EMPTY_DATA;
    if (messages[0].Number(0) == call.card.player) return eErrorCode::INVALID_DATA;
    // COUNT gives a row even if there are no reports, so reading `today[0]` needs no check.
    const auto today = call.database.Run(
        "SELECT COUNT(*) FROM chat_reports WHERE server = ? AND reporter = ? AND made_at >= ?",
        {call.server, call.card.code, GameCalendar::DayStart(call.now).Ticks()});
    if (today[0].Number(0) >= MaxReportsPerDay) return eErrorCode::CHAT_TOO_OFTEN;
    // Copies the author and the text into the report, because the message itself is deleted once
    // enough newer ones follow. If the row clashes with a unique key, IGNORE skips it and the
    // player gets the usual answer.
    call.database.Run(
        R"(INSERT OR IGNORE INTO chat_reports
               (message, server, reporter, author, text, reason, note, made_at)
           VALUES (?, ?, ?, ?, ?, ?, ?, ?))",
        {report.id, call.server, call.card.code, messages[0].Text(1), messages[0].Text(2), report.reason,
         note, call.now.Ticks()});
    return nIdCnt{report.id};
}
