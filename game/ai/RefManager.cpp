#include "game/ai/RefManager.h"

#include "game/ai/AgentLogs.h"
#include "game/core/Grid.h"
#include "game/replay/GameRecorder.h"

namespace Orvanne::Kestrune {

RefManager::RefManager()
    : GrowingLog(LogCategory::RefManager, &PlayerAgent::PrimaryRefUrl, &PlayerAgent::SecondaryRefUrl)
{
}

bool RefManager::IsInUse() const
{
    return AgentLogs::AreWanted() && GameRecorder::RecorderFormat().Mode == RecordFormatMode::Full;
}

void RefManager::Add(const Bytes& learned, const std::string& recording)
{
    std::string text;
    for (uint8_t letter : learned) {
        if (letter == '@') {
            text += recording;
        } else {
            text += static_cast<char>(letter);
        }
    }
    Append(text, {});
}

} // namespace Orvanne::Kestrune
