#pragma once

#include <map>
#include <memory>
#include <string>

struct SkillFile;

// All files in content/skills/, by the id at the beginning of their names.
class SkillLibrary {
public:
    explicit SkillLibrary(const std::string& folder);  // Logs an error for each invalid file.

    const SkillFile* Find(int id) const;
    // Gives the store the values for the skills' descriptions, at the player's level of each skill.
    void UpdateSkillInfo() const;

private:
    std::map<int, std::shared_ptr<const SkillFile>> files_;
};
