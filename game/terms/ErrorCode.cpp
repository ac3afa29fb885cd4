/*
 * Lists the members of both enums for name lookup and turns a server status into the error code
 * that the game shows.
 */
#include "game/terms/ErrorCode.h"

namespace Orvanne {

using Kestrune::ErrorCode;
using Kestrune::ResponseStatus;

template <>
std::span<const EnumMember<ErrorCode>> EnumMembers<ErrorCode>()
{
    // Built once, at the first call. Both ends of a range count, and a member numbered outside
    // these ranges would be missing from the list.
    static const EnumMemberList<ErrorCode> members = [] {
        EnumMemberList<ErrorCode> found;
        AddEnumMembers<ErrorCode, 0, 252>(found);
        AddEnumMembers<ErrorCode, 1102, 1191>(found);
        AddEnumMembers<ErrorCode, 9001, 9041>(found);
        AddEnumMembers<ErrorCode, 10000, 10015>(found);
        AddEnumMembers<ErrorCode, 18000, 18003>(found);
        AddEnumMembers<ErrorCode, 20000, 20002>(found);
        AddEnumMembers<ErrorCode, 30000, 30002>(found);
        return found;
    }();
    return members;
}

template <>
std::span<const EnumMember<ResponseStatus>> EnumMembers<ResponseStatus>()
{
    static const EnumMemberList<ResponseStatus> members = [] {
        EnumMemberList<ResponseStatus> found;
        AddEnumMembers<ResponseStatus, -1, 60>(found);
        AddEnumMembers<ResponseStatus, 1000, 1000>(found);
        AddEnumMembers<ResponseStatus, 9999, 9999>(found);
        return found;
    }();
    return members;
}

ErrorCode Kestrune::ResponseStatusToErrorCode(ResponseStatus status)
{
    int number = static_cast<int>(status);
    if (status == ResponseStatus::Ok) {
        return ErrorCode::NoError;
    }
    // Status 3 becomes 9003, `UpdateRequired`. 40 has no member on either side and falls through
    // to `UnknownError`, as do 60, 1000 and -1.
    if ((number >= 1 && number <= 39) || status == ResponseStatus::BadPlayerName) {
        return static_cast<ErrorCode>(9000 + number);
    }
    return status == ResponseStatus::SpecificError ? ErrorCode::InternalServerError : ErrorCode::UnknownError;
}

} // namespace Orvanne
