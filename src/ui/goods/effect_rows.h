#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/ref.h"

class Object;

// Fills a list with rows, each with the name and the value of an effect. Rows are created when they are first
// needed, and used again.
class EffectRows {
public:
    EffectRows(std::string_view rowTemplate) : template_(rowTemplate) {}
    void Begin(Object* list);
    void Add(std::string title, std::string value);
    void End();  // Hides the rows that weren't used.

private:
    std::string template_;
    Ref<Object> list_;
    std::vector<Ref<Object>> rows_;
    size_t shownCount_ = 0;
};
