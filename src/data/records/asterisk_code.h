#pragma once

#include "engine/base/json.h"

// The codec of everything that is exchanged with the game server.
namespace AsteriskCode {

template <Record T>
std::string EncodeJson(const T& record) {
    return Json::Write(record);
}
inline std::string EncodeString(std::string_view jsontext) {
    return std::string(jsontext);
}

// Nothing where the text isn't JSON of that record; `error` then names the cause.
template <Record T>
std::optional<T> DecodeJson(std::string_view contents, std::string* error = nullptr) {
    return Json::Read<T>(contents, error);
}

}  // namespace AsteriskCode
