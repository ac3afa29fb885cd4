/*
 * Builds on GrowingLog a log of watched steps, in use only while the recorder's format is in Full
 * mode.
 */
#include "game/ai/ACLSManager.h"

#include "game/core/Grid.h"
#include "game/replay/GameRecorder.h"

namespace Orvanne::Kestrune {

ACLSManager::ACLSManager()
    : GrowingLog(LogCategory::ACLSManager, &PlayerAgent::PrimaryAclsUrl, &PlayerAgent::SecondaryAclsUrl)
{
}

bool ACLSManager::IsInUse() const
{
    return GameRecorder::RecorderFormat().Mode == RecordFormatMode::Full;
}

void ACLSManager::AddACLSEntry(const std::string& steps, const std::string& recording)
{
    // "League_2" with the steps "2 90 " becomes "::League_2::2 90 ", the same for both halves.
    std::string entry = "::" + recording + "::" + steps;
    Append(entry, entry);
}

} // namespace Orvanne::Kestrune
