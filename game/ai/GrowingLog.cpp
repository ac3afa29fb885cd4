/*
 * Keeps a log's two halves unpacked in memory between a download and the moment it is invalidated.
 * Text is appended to a loaded log and dropped when there is none, so loading has to come first. A
 * counter ties a running download to the player for whom it began.
 */
#include "game/ai/GrowingLog.h"

#include "game/ai/ACManager.h"
#include "game/core/FileZip.h"
#include "game/core/Log.h"

namespace Orvanne::Kestrune {

Task<> GrowingLog::LoadAsync(PlayerAgent agent)
{
    if (_current || !IsInUse()) {
        co_return;
    }
    // Remembered before the first wait. If Invalidate comes during a download, 0 has become 1 by
    // the time it ends, and the result is dropped; so it is when another load was quicker.
    int age = _age;
    Task<Bytes> primary = ACManager::Download(agent.*_primary);
    Bytes first = co_await primary;
    Task<Bytes> secondary = ACManager::Download(agent.*_secondary);
    Bytes second = co_await secondary;
    if (age == _age && !_current) {
        _current.emplace();
        _current->Primary = FileZip::Decompress(first);
        _current->Secondary = FileZip::Decompress(second);
        Log::Write(_category, "Loaded {0} and {1} KB", _current->Primary.size() / 1024,
                   _current->Secondary.size() / 1024);
    }
}

Task<> GrowingLog::TryLoadAsync(PlayerAgent agent)
{
    try {
        Task<> loading = LoadAsync(std::move(agent));
        co_await loading;
    } catch (const std::exception& error) {
        Log::WriteWarning(_category, "A log will lack this match: {0}", error.what());
    }
}

void GrowingLog::Append(std::string_view toPrimary, std::string_view toSecondary)
{
    if (_current) {
        _current->Primary.insert(_current->Primary.end(), toPrimary.begin(), toPrimary.end());
        _current->Secondary.insert(_current->Secondary.end(), toSecondary.begin(), toSecondary.end());
    }
}

void GrowingLog::CleanupLogs(PluginAgentBase::CleanupResult outgrown)
{
    // One half goes and the other stays, and the log still counts as loaded.
    if (_current && outgrown != PluginAgentBase::CleanupResult::None) {
        (outgrown == PluginAgentBase::CleanupResult::Primary ? _current->Primary : _current->Secondary).clear();
    }
}

void GrowingLog::Invalidate()
{
    ++_age;
    _current.reset();
}

} // namespace Orvanne::Kestrune
