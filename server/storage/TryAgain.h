#pragma once

#include <chrono>
#include <stdexcept>
#include <thread>

namespace Orvanne::Kestrune {

/// Somebody else has changed the same meanwhile, or the way to the database broke. Who begins anew finds everything
/// whole.
struct TryAgain : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

/// Gives what `work` gives, as soon as nobody comes between.
template <class Work>
auto Persist(const Work& work)
{
    constexpr int mostAttempts = 10;
    for (int attempt = 1; attempt < mostAttempts; ++attempt) {
        try {
            return work();
        } catch (const TryAgain&) {
            std::this_thread::sleep_for(std::chrono::milliseconds(attempt * attempt));
        }
    }
    return work();
}

} // namespace Orvanne::Kestrune
