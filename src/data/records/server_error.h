#pragma once

#include <string>

#include "engine/base/fields.h"

// Reasons why the game server refuses a request. The client has a message for most of them. Codes below 0 are
// made by the client itself.
enum class eErrorCode {
    NONE = 0,
    NULL_OR_EMPTY = -1,
    DISPOSED = -98,
    UNKNOWN = -99,
    PARSE_ERROR = -100,
    DATA_ERROR = -101,
    INVALID_USER = -189,  // Also used if there is no connection.

    NOT_ENOUGH_CURRENCY = 100,
    UNABLE_PURCHASE = 101,
    UNABLE_REWARD = 102,
    COUPON_INVALID = 103,
    REWARD_MAILED = 104,  // The time to claim the reward has ended, so it was sent by mail.
    UNABLE_GEAR = 120,
    UNABLE_DG_LV = 121,
    NOT_MATCHED_USERDATA = 200,
    INVALID_DATA = 201,
    NOT_MATCHED_AREA = 202,
    NOT_MATCHED_COND = 203,
    NO_PERMISSION = 204,
    NOT_MATCHED_QUEST = 205,
    SEASON_OVER = 206,  // The season has ended before the result of a battle arrived.
    NO_OPPONENT = 207,  // There is no other player in the arena.
    PLAYER_GONE = 208,  // The player was deleted, but some lists may still contain him.
    DUPLICATED_NAME = 301,
    FORBIDDEN_NAME = 302,
    DEFAULT_NAME = 303,
    ALREADY_HAVE = 400,
    CROSS_SERVER = 401,
    NO_SUCH_PATH = 404,

    BAD_REQUEST_VALIDATION = 40000,
    NOT_MATCHED_STAGE = 40022,
    NOT_MATCHED_SPEC = 40030,
    NOT_ENOUGH_DG_JOIN = 40090,
    UNAUTHORIZED_ACCESS_TOKEN = 40101,
    EXPIRED_ACCESS_TOKEN = 40102,
    FORBIDDEN_OS = 40301,
    FORBIDDEN_GAME_VERSION_FORMAT = 40311,
    FORBIDDEN_GAME_VERSION = 40312,
    FORBIDDEN_GAME_MAINTENANCE = 40313,
    FORBIDDEN_BAN_USER = 40331,
    FORBIDDEN_ACCESS_TOKEN = 40332,
    MULTI_CONNECTION = 40333,
    FORBIDDEN_NOT_ALLOWED = 40399,
    EMPTY_DATA = 40401,

    GUILD_NAME_USED = 40501,
    GUILD_NAME_INVALID = 40502,
    GUILD_JOIN_GUILD = 40503,
    GUILD_JOIN_BANISH = 40504,
    GUILD_JOIN_FULL = 40505,
    GUILD_JOIN_TIME = 40506,
    GUILD_CREATE_TIME = 40507,
    GUILD_BANISH_TIME = 40508,
    GUILD_NOMINATE_FULL = 40509,
    GUILD_NO_AUTH = 40510,
    GUILD_NO_USER = 40511,
    GUILD_NO_JOIN = 40512,
    GUILD_NO_GUILD = 40513,
    GUILD_NO_GUILDJOINED = 40514,
    GUILD_NO_JOIN_REQ = 40515,
    GUILD_USER_OTHER = 40516,
    GUILD_JOIN_OTHER = 40517,
    GUILD_NO_MISSION = 40518,
    GUILD_FACILITY_MAX = 40519,
    GUILD_NO_SOS = 40520,
    GUILD_NO_FACILITY_CNT = 40521,

    ARMOR_NO_ITEM = 40551,
    NOT_ENOUGH_SUPPLY = 40552,
    SUPPLY_NO_SELECT = 40553,
    SUPPLY_MAX_LV = 40554,
    SUPPLY_NOT_UPGRADE = 40555,
    SUPPLY_NO_ADS = 40556,

    CHAT_TOO_OFTEN = 40601,  // The player sends too many messages or reports.

    DB_ROLLBACK = 50001,
    DAMAGED_PLAYER = 50002,  // The player couldn't be read. The next login creates a new one.
    DEFAULT_INTERNAL_ERROR = 50099
};

// HTTP status codes. They explain errors that have no code of their own.
enum class ResCode {
    NONE = -99,
    SUCCESS = 200,
    SUCCESS2 = 201,
    INVALID_REQUEST_FORMAT = 400,
    INVALID_TOKEN = 401,
    NO_AUTHORITY = 403,
    NO_FILE = 404,
    AWS_EXCEPTION = 500,
    API_EXCEPTION = 503
};

// The reason why a request has failed. It is the body of the game server's error answers; other errors are
// made by the client.
struct ServerError {
    ServerError() = default;
    ServerError(eErrorCode code, std::string message = {})
        : status(int(code == eErrorCode::NONE ? ResCode::SUCCESS : ResCode::NONE)),
          code(code),
          message(std::move(message)) {}

    int status = 0;
    eErrorCode code = eErrorCode::NONE;
    std::string message;
    FIELDS(status, code, message)
};
