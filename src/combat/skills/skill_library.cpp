/*
 * Loads the skill files of a folder into a map by id and answers lookups from it. A file that
 * can't be used is logged and left out, so the others still load. UpdateSkillInfo joins each
 * loaded file with its row in the store and the player's current grade, and hands over values
 * computed at the time of the call.
 */
#include "combat/skills/skill_library.h"

#include "combat/skills/skill_file.h"
#include "combat/skills/skill_power.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "store/families/skills.h"

SkillLibrary::SkillLibrary(const std::string& folder) {
    for (const std::string& name : Files::List(folder, ".xml")) {
        int id = 0;
        std::string error;
        // For "12_fire.xml" the id is 12. ToInt has to run before contains, which needs the id it
        // writes. Of two files with the same id, the one loaded first stays.
        if (!Text::ToInt(name.substr(0, name.find_first_of("_.")), id) || files_.contains(id))
            Log::Error("{}/{}: the name of a skill's file must begin with an id that no other file has",
                       folder, name);
        else if (auto file = SkillFile::Load(folder + "/" + name, error))
            files_[id] = std::move(file);
        else
            Log::Error("{}", error);
    }
}

const SkillFile* SkillLibrary::Find(int id) const {
    const auto found = files_.find(id);
    return found == files_.end() ? nullptr : found->second.get();
}

// Count, interval and damage are without awakenings, since those have their own descriptions.
void SkillLibrary::UpdateSkillInfo() const {
    for (const auto& [id, file] : files_) {
        const dSkillActive* row = DataHandler::GetSkillActive(id);
        // A file without a row has no values to compute a power from.
        if (!row) continue;
        const SkillPower power(*row, SkillGrade::OfPlayer(id));
        DataHandler::SetActiveInfo(id, {.damage = power.value,
                                        .cooldown = power.cooldown,
                                        .size = float(power.sizeRate),
                                        .interval = file->interval,
                                        .count = file->count,
                                        .areaSeconds = file->pulseSeconds,
                                        .summonSeconds = file->summons.seconds,
                                        .debuff = power.debuff.value,
                                        .debuffSeconds = power.debuffSeconds});
    }
}
