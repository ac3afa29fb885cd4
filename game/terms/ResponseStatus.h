/*
 * Numbers the server's answers, from which `ResponseStatusToErrorCode` makes the game's own codes.
 * From 1 to 39 and at 41 a status keeps its place there, moved up by 9000, so a change in this row
 * needs the same change in `ErrorCode`.
 */
#pragma once

#include "engine/data/EnumNames.h"

#include <cstdint>

namespace Orvanne::Kestrune {

/// How the server answers a request.
enum class ResponseStatus : int32_t
{
    None = -1,
    Ok = 0,
    UserDataNotFound,
    UserDataLookupFailed,
    ErrorUpdateRequired,
    ErrorFixtureAlreadyPlayed,
    FixtureNotFound,
    FixtureSaveFailed,
    FixtureLookupFailed,
    LeagueSaveFailed,
    LeagueCorruptPlayerList,
    FailedGetLeagueSnapshot,
    UserNotInLeague,
    ParamsNotDefined,
    SavingUserDataFailed,
    SavingUserDataFilesFailed,
    UserDeleteFailed,
    SavingGameFilesFailed,
    WrongSign,
    PlayerNameTaken,
    NotEnoughMoney,
    UnknownPurchaseItem,
    AlreadyPurchased,
    DeviceNotSupported,
    ClanNameTaken,
    AlreadyInClan,
    NoPermission,
    ClanNotFound,
    NotInClan,
    CannotLeaveOwnClan,
    FixtureNotStarted,
    BadTimeStamp,
    BadClanName,
    BadClanDescription,
    NotClanLeader,
    UnknownTrainingType,
    UnknownProduct,
    DailyRewardNotAvailable,
    NotPurchased,
    NoOpponentAvailable,
    UnknownDiscount,
    BadPlayerName = 41,
    // This one and `Duplicated` have no code of their own and come out as `UnknownError`;
    // `SpecificError` becomes `InternalServerError`.
    SeasonExpired = 60,
    Duplicated = 1000,
    SpecificError = 9999,
};

} // namespace Orvanne::Kestrune

namespace Orvanne {

template <>
std::span<const EnumMember<Kestrune::ResponseStatus>> EnumMembers<Kestrune::ResponseStatus>();

} // namespace Orvanne
