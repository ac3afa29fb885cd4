/*
 * Gathers failures from several sources in one enum, each source in its own block of numbers, so
 * that one value can tell where an operation went wrong. Most members take the number after the
 * one above, and explicit numbers mark where a block or a gap begins. A member put in the middle
 * therefore shifts those after it, up to the next explicit number. A number outside the present
 * blocks also needs a range in `EnumMembers`, or its name is not found.
 */
#pragma once

#include "engine/data/EnumNames.h"
#include "game/terms/ResponseStatus.h"

namespace Orvanne::Kestrune {

/// How an operation that takes time has ended. The names count too: the texts of error windows are found by them.
enum class ErrorCode : int32_t
{
    // The game itself.
    NoError = 0,
    // Stands for the server's `SpecificError` as well, which does not follow the rule of 9000 plus
    // status.
    InternalServerError,
    ConnectionError,
    NeedMoreSymbols,
    AIKnowledgeError,
    IniInitError,
    DownloadFailed,
    KnowledgeUploadFailed,

    // The cloud client's own numbers.
    ConnectionFailed = 100,
    ObjectNotFound,
    BackendInvalidQuery,
    BackendInvalidClassName,
    BackendMissingObjectId,
    BackendInvalidKeyName,
    BackendInvalidPointer,
    BackendInvalidJson,
    BackendCommandUnavailable,
    BackendNotInitialized,
    // 110 is left out, and counting goes on from here: the next member is 112.
    BackendIncorrectType = 111,
    BackendInvalidChannelName,
    BackendPushMisconfigured = 115,
    BackendObjectTooLarge,
    BackendOperationForbidden = 119,
    BackendCacheMiss,
    BackendInvalidNestedKey,
    BackendInvalidFileName,
    BackendInvalidAcl,
    BackendInvalidEmailAddress = 125,
    BackendDuplicateValue = 137,
    BackendInvalidRoleName = 139,
    BackendExceededQuota,
    ScriptFailed,
    BackendValidationFailed,
    BackendFileDeleteFailed = 153,
    BackendRequestLimiteExceeded = 155,
    BackendInvalidEventName = 160,
    BackendUsernameMissing = 200,
    BackendPasswordMissing,
    UsernameTaken,
    BackendEmailTaken,
    BackendEmailMissing,
    BackendEmailNotFound,
    SessionMissing,
    BackendMustCreateUserThroughSignup,
    AccountAlreadyLinked,
    InvalidSessionToken,
    BackendLinkedIdMissing = 250,
    BackendInvalidLinkedSession,
    BackendUnsupportedService,

    // Facebook.
    FBInvalidSessionToken = 1102,
    FBInvalidOAuthToken = 1190,
    FBNotInitialized,

    // The server: 9000 and its `ResponseStatus`.
    UserDataNotFound = 9001,
    // The order must match `ResponseStatus` member by member, because the conversion only adds
    // 9000 and casts. The names may differ: status 19 is `NotEnoughMoney` there and 9019,
    // `NotEnoughGold`, here.
    UserDataLookupFailed,
    UpdateRequired,
    FixtureAlreadyPlayed,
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
    NotEnoughGold,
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
    // Given its number because 9040 has no member; it pairs with status 41.
    BadPlayerName = 9041,

    // Requests, log-in and downloads.
    InvalidResponseFormat = 10000,
    ManualError,
    Canceled,
    // 10003, also the answer for a server status that has no counterpart here.
    UnknownError,
    FBPlatformNotSupported,
    InvalidResponseStatus,
    TimeOut,
    NotImplemented,
    LoginError,
    ServerStopped,
    InvalidUrl,
    KnowledgeDownloadFailed,
    AclsDownloadFailed,
    RefLogDownloadFailed,
    CannotShowAds,
    FBLoginFailed,

    // Ads.
    AdsRequestError = 18000,
    AdsNotAvailable,
    AdsShowError,
    AdsPlatformNotSupported,

    // Content.
    AssetNotLoaded = 20000,
    GameDataNotLoaded,
    /// On the player's device.
    NoFreeSpace,

    // Real-time play.
    OpponentConnectionTrouble = 30000,
    SelfConnectionTrouble,
    OutOfSync,
};

/// What a request has failed with when the server answers so.
ErrorCode ResponseStatusToErrorCode(ResponseStatus status);

} // namespace Orvanne::Kestrune

namespace Orvanne {

// Declared next to the enum because a specialization must be seen before its first use.
template <>
std::span<const EnumMember<Kestrune::ErrorCode>> EnumMembers<Kestrune::ErrorCode>();

} // namespace Orvanne
