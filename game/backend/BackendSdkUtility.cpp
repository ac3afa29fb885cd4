/*
 * Turns whatever was thrown into one ErrorCode that the game can act on. GetErrorCode throws the
 * error again and lets its type choose; errors that carry a code keep it, and those of the cloud
 * go through CodeOf. What nobody recognizes becomes UnknownError, so callers get an answer for any
 * exception.
 */
#include "game/backend/BackendSdkUtility.h"

#include "engine/data/ContentException.h"
#include "engine/runtime/Task.h"
#include "engine/storage/Files.h"
#include "game/backend/BackendException.h"
#include "game/backend/RequestException.h"
#include "game/data/rules/NotEnoughCurrencyException.h"
#include "game/data/tables/GameData.h"
#include "services/IAdsService.h"
#include "services/cloud/CloudConnection.h"

namespace Orvanne::Kestrune {

namespace {

ErrorCode CodeOf(const CloudError& error)
{
    // These three causes have codes of their own in the game, so they are sorted out before the
    // number is compared.
    if (error.code == CloudError::OtherCause) {
        return ErrorCode::ConnectionError;
    }
    if (error.code == CloudError::Timeout) {
        return ErrorCode::TimeOut;
    }
    if (error.code == CloudError::NoFreeSpace) {
        return ErrorCode::NoFreeSpace;
    }
    // The others are called as the server calls them.
    auto code = static_cast<ErrorCode>(error.code);
    // A number counts only if it is InternalServerError or lies from 100 to 252, and if ErrorCode
    // has a member for it. So 252 is in the range and 253 is not, and a number in the range
    // without a member also ends as UnknownError.
    bool isKnown = error.code == CloudError::InternalServerError || (error.code >= 100 && error.code <= 252);
    auto members = EnumMembers<ErrorCode>();
    isKnown &= std::any_of(members.begin(), members.end(), [code](const auto& member) { return member.first == code; });
    return isKnown ? code : ErrorCode::UnknownError;
}

} // namespace

ErrorCode BackendSdkUtility::GetErrorCode(std::exception_ptr error)
{
    // Rethrowing an empty pointer is undefined, so no error has to be answered first.
    if (!error) {
        return ErrorCode::NoError;
    }
    try {
        // Handlers are tried from top to bottom, so a new type that derives from one listed here
        // must stand above it.
        std::rethrow_exception(error);
    } catch (const BackendException& exception) {
        return exception.ErrorCode();
    } catch (const RequestException& exception) {
        return exception.ErrorCode();
    } catch (const CloudError& exception) {
        return CodeOf(exception);
    } catch (const std::system_error& exception) {
        // A full disk is something the player can mend, so it is told apart from other system
        // errors.
        return Files::IsDiskFull(exception) ? ErrorCode::NoFreeSpace : ErrorCode::UnknownError;
    } catch (const TaskTimedOut&) {
        return ErrorCode::TimeOut;
    } catch (const TaskCanceled&) {
        return ErrorCode::Canceled;
    } catch (const NotEnoughCurrencyException&) {
        return ErrorCode::NotEnoughGold;
    } catch (const GameDataException&) {
        return ErrorCode::GameDataNotLoaded;
    } catch (const ContentException&) {
        return ErrorCode::AssetNotLoaded;
    } catch (const AdvertisementException&) {
        return ErrorCode::AdsRequestError;
    } catch (...) {
        return ErrorCode::UnknownError;
    }
}

} // namespace Orvanne::Kestrune
