#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/ref.h"

class Object;

// Rows of an effect's name and what it is worth, in a list. They are made when they are first needed and
// kept.
class EffectRows {
public:
    EffectRows(std::string_view rowTemplate) : template_(rowTemplate) {}
    void Begin(Object* list);
    void Add(std::string title, std::string value);
    void End();  // hides those that are left over

private:
    std::string template_;
    Ref<Object> list_;
    std::vector<Ref<Object>> rows_;
    size_t used_ = 0;
};
