#pragma once

#include <string>

#include "engine/base/fields.h"

// Codes below 0 are the client's own.
enum class eErrorCode {
    NONE = 0,
    NULL_OR_EMPTY = -1,
    UNKNOWN = -99,
    PARSE_ERROR = -100,
    DATA_ERROR = -101,
    INVALID_USER = -189,  // also without a connection
    NOT_ENOUGH_CURRENCY = 100,
    ALREADY_HAVE = 400,
    EXPIRED_ACCESS_TOKEN = 40102,
    SUPPLY_NOT_UPGRADE = 40555
};

// Why a request failed: the server's own words, or a code of the client.
struct SvError {
    SvError() = default;
    SvError(eErrorCode code, std::string message = {})
        : status(code == eErrorCode::NONE ? 200 : -99),
          code(static_cast<int>(code)),
          message(std::move(message)) {}

    int status = 0;
    int code = 0;
    std::string message;
    FIELDS(status, code, message)
};
