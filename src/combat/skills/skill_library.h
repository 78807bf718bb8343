#pragma once

#include <map>
#include <memory>
#include <string>

struct SkillFile;

// All files of content/skills/, by the id that their names begin with.
class SkillLibrary {
public:
    explicit SkillLibrary(const std::string& folder);  // what is wrong with one goes to the log

    const SkillFile* Find(int id) const;
    void Publish() const;  // tells the store what each skill does at the player's level, for its description

private:
    std::map<int, std::shared_ptr<const SkillFile>> files_;
};
