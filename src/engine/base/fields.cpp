/*
 * Builds a record's field list and looks fields up in it. Adding stores each member's distance
 * from the sample record's start, so one entry fits every record of that type.
 */
#include "engine/base/fields.h"

// The search wraps around and leaves `guess` just past a match: with three fields and `guess` 2 it
// checks 2, 0, 1.
const Field* FieldTable::Find(std::string_view text, std::string Field::* by, size_t& guess) const {
    for (size_t checked = 0; checked < fields_.size(); checked++) {
        if (guess >= fields_.size()) guess = 0;
        const Field& field = fields_[guess++];
        if (field.*by == text) return &field;
    }
    return nullptr;
}

void FieldTable::AddField(const char* name, const char* key, const void* member, const FieldType* type,
                          FieldUse use) {
    const auto offsetOf = [this](const void* data) {
        return size_t(static_cast<const char*>(data) - static_cast<const char*>(sample));
    };
    std::string jsonKey = key ? key : name;
    // With key "note#", an array `notes` of two elements becomes the fields notes1 and notes2 with
    // the keys note1 and note2.
    if (jsonKey.ends_with('#') && type->kind == FieldKind::Array) {
        jsonKey.pop_back();
        for (size_t i = 0; i < type->count(member); i++) {
            const std::string number = std::to_string(i + 1);
            const void* element = type->elementAt(const_cast<void*>(member), i);
            fields_.push_back({name + number, jsonKey + number, offsetOf(element), use, type->element()});
        }
        return;
    }
    // An optional BigInt gets the same underscore as a plain one.
    const FieldType* inner = type;
    while (inner->kind == FieldKind::Optional) inner = inner->element();
    const bool asText =
        inner->kind == FieldKind::Big || inner->kind == FieldKind::Date || inner->kind == FieldKind::Time;
    if (!key && asText) jsonKey = '_' + jsonKey;
    fields_.push_back({name, std::move(jsonKey), offsetOf(member), use, type});
}
