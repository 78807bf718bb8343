/*
 * Chooses the text of notices and chat rules by language, and supplies the built-in chat rules.
 * The getters hand their four texts to InLanguage, which returns a reference to one of them. It is
 * therefore valid only while the record lives and its text is unchanged. The texts are passed by
 * position, and a swapped pair would compile but show the wrong language.
 */
#include "data/records/notices.h"

// Returns the text in the player's language. If it is empty, returns the first that isn't, beginning with the
// English one.
static const std::string& InLanguage(eLanguage language, const std::string& english,
                                     const std::string& korean, const std::string& japanese,
                                     const std::string& chinese) {
    // Any language without a case of its own gets the English text.
    const std::string& own = language == eLanguage::Japanese             ? japanese
                             : language == eLanguage::Korean             ? korean
                             : language == eLanguage::ChineseTraditional ? chinese
                                                                         : english;
    // If only the Korean and Chinese texts are filled, a Japanese player gets the Korean one.
    for (const std::string* text : {&own, &english, &korean, &japanese, &chinese})
        if (!text->empty()) return *text;
    // All texts are empty here, so the caller gets an empty string.
    return own;
}

const std::string& dNotice::GetTitle(eLanguage language) const {
    return InLanguage(language, titleEN, titleKR, titleJP, titleTW);
}

const std::string& dNotice::GetMsg(eLanguage language) const {
    return InLanguage(language, contentEN, contentKR, contentJP, contentTW);
}

const std::string& dChatNotice::GetMsg(eLanguage language) const {
    return InLanguage(language, contentEN, contentKR, contentJP, contentTW);
}

std::vector<dChatNotice> dChatNotice::BuiltIn() {
    // Each rule lists its texts in the order of the fields: English, Korean, Japanese, Chinese.
    return {{"Unhealthy writing can be subject to sanctions.",
             "비방/욕설/음란/광고 등 불건전 행위는 제재 대상이 될 수 있습니다.",
             "誹謗/悪口/わいせつ/広告などの不健全行為は制裁対象になることがあります。",
             "誹謗、辱罵、色情、廣告等不當言論可能會受到處分。"},
            {"Please do not disclose payment information/personal information to others.",
             "결제정보/개인정보는 절대 타인에게 공개하지 마시기 바랍니다.",
             "決済情報/個人情報は絶対に他人に公開しないでください。", "請勿向他人透露付款資訊或個人資料。"}};
}
