/*
 * Decides which network fills the boards around the court and keeps score of how well each one
 * does. Providers are added with a head start; Choose picks one before a match, and during it
 * SetNewAttempt and SetAttemptSucceeded count for whoever is at _current. The ratio of the two is
 * the fill rate on which the next Choose depends. The game's own sponsors are added first by
 * Instance, so there is always one who may be asked without consent.
 */
#include "game/ads/InGameAdvertiseManager.h"

#include "engine/data/Format.h"
#include "engine/runtime/ProcessState.h"
#include "game/ads/AdsSystem.h"
#include "game/ads/HouseBoardNetwork.h"
#include "game/backend/BackendManager.h"
#include "game/core/Grid.h"
#include "game/core/UserPreferences.h"
#include "game/player/PlayerController.h"
#include "services/IConsentService.h"

namespace Orvanne::Kestrune {

namespace {

constexpr const char* presetKey = "settings.boards.preset";
// The numbers are stored in the preferences, so their order has to stay.
enum Preset
{
    Unforced,
    ForcedOn,
    ForcedOff
};

} // namespace

InGameAdvertiseManager& InGameAdvertiseManager::Instance()
{
    static ProcessState<InGameAdvertiseManager> manager;
    if (manager->_providers.empty()) {
        manager->Add(std::make_shared<HouseBoardNetwork>());
    }
    return *manager;
}

bool InGameAdvertiseManager::Provider::MayBeAsked() const
{
    return Network->IsPartOfGame() || IConsentService::Current().CanRequestAds();
}

void InGameAdvertiseManager::Add(std::shared_ptr<IBoardNetwork> network, std::optional<int> priority)
{
    const ServerConfigFile& config = BackendManager::Config();
    // Without a priority, the first to be added takes one setting of the server and all later ones
    // the other.
    int known = priority.value_or(_providers.empty() ? config.InGameAdvs_AdspacePriority
                                                     : config.InGameAdvs_SecondAdspacePriority);
    // The head start is counted as loaded against a single attempt: priority 5 begins at 5 / 1
    // and, if nothing ever comes, falls below 0.2 at the 25th failure, 5 / 26.
    _providers.push_back({std::move(network), known, 1.0f, static_cast<float>(std::max(known, 0))});
    // Only a better rate takes over, so at a tie the earlier one stays.
    if (_providers.back().FillRate() > _providers[_current].FillRate()) {
        _current = _providers.size() - 1;
    }
}

std::shared_ptr<IBoardNetwork> InGameAdvertiseManager::Choose()
{
    if (!AdsSystem::IsCacheEnabled()) {
        return nullptr; // boards are always filled ahead
    }
    constexpr float leastFillRate = 0.2f;
    size_t last = _current;
    if (_providers[last].FillRate() < leastFillRate || !_providers[last].MayBeAsked()) {
        for (size_t i = 0; i < _providers.size(); ++i) {
            // There is no break, so the last one that fits wins. His own fill rate isn't asked.
            if (i != last && _providers[i].Priority >= 0 && _providers[i].MayBeAsked()) {
                _current = i;
            }
        }
    }
    // The old one may still be here because nobody could replace him, so consent is asked once
    // more.
    return _providers[_current].MayBeAsked() ? _providers[_current].Network : nullptr;
}

void InGameAdvertiseManager::SetNewAttempt()
{
    Provider& provider = _providers.at(_current);
    provider.Attempts += 1.0f;
    // Opens the attempt for one success; without it the next success would count for nothing.
    provider.HasSucceeded = false;
}

void InGameAdvertiseManager::SetAttemptSucceeded()
{
    Provider& provider = _providers.at(_current);
    // The old value of the flag decides: the first call adds 1, further ones for the same attempt
    // add 0.
    provider.Loaded += std::exchange(provider.HasSucceeded, true) ? 0.0f : 1.0f;
}

void InGameAdvertiseManager::NextProvider()
{
    // Steps at least once and comes round to the same one if no other may be asked; the event is
    // raised then too.
    do {
        _current = (_current + 1) % _providers.size();
    } while (!_providers[_current].MayBeAsked()); // the game's own always may
    ProviderChanged_e.Invoke(_providers[_current].Network);
}

void InGameAdvertiseManager::Log(std::string text)
{
    constexpr size_t most = 20;
    _lastInfo.push_front(std::move(text));
    // Drops the oldest, at the back.
    _lastInfo.resize(std::min(_lastInfo.size(), most));
}

std::string InGameAdvertiseManager::GetCurrentProvider() const
{
    const Provider& provider = _providers.at(_current);
    return Format("Provider: {0}, Fillrate: {1}", provider.Network->Name(), provider.FillRate());
}

std::optional<bool> InGameAdvertiseManager::AreBoardsForced()
{
    // For anyone who isn't a developer the stored choice doesn't count.
    int preset = Grid::PLC() && Grid::PLC()->IsDeveloper() ? UserPreferences::GetInt(presetKey) : Unforced;
    return preset == Unforced ? std::nullopt : std::optional(preset == ForcedOn);
}

void InGameAdvertiseManager::ForceBoards(std::optional<bool> areSeen)
{
    UserPreferences::SetInt(presetKey, !areSeen ? Unforced : *areSeen ? ForcedOn : ForcedOff);
    UserPreferences::Save();
}

} // namespace Orvanne::Kestrune
