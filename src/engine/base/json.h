#pragma once

#include <string>
#include <string_view>

#include "engine/base/fields.h"

// Records as JSON text and back. Only the .cpp knows the JSON library.
namespace Json {

enum class Form {
    Wire,     // what travels
    Request,  // the same from a stranger: badly encoded texts and endless lists are refused
    Saved     // what a save file keeps: every field under its C++ name, also those that don't travel
};

std::string Write(const FieldTable& fields, const void* record, Form form = Form::Wire);
// Fills `record`, which must be freshly constructed. Keys without a field are ignored with whatever they
// hold; a missing key or a null leaves its field as it is. On failure `error` names the cause and the place.
bool Read(std::string_view text, const FieldTable& fields, void* record, std::string* error,
          Form form = Form::Wire);

template <Record T>
std::string Write(const T& record) {
    return Write(FieldsOf<T>(), &record);
}

// The record of that text, or nothing: a text that isn't JSON of this record gives no half-filled one.
template <Record T>
std::optional<T> Read(std::string_view text, std::string* error = nullptr, Form form = Form::Wire) {
    std::optional<T> record{std::in_place};
    if (!Read(text, FieldsOf<T>(), &*record, error, form)) record.reset();
    return record;
}

}  // namespace Json
