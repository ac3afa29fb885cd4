#pragma once

namespace Orvanne::Kestrune {

/// Why a scene did not load, as crash reports name it.
enum class AddressableLoadExceptions
{
    InnerException = 0,
    InsufficientStorage = 1,
    NetworkError = 2,
    PlayStoreNotFound = 3,
    Unexpected = 5,
};

} // namespace Orvanne::Kestrune
