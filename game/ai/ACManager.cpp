#include "game/ai/ACManager.h"

#include "engine/runtime/ProcessState.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/core/Grid.h"

namespace Orvanne::Kestrune {

ACManager& Grid::ACM()
{
    static ProcessState<ACManager> manager;
    return *manager;
}

const std::string& ACManager::IniFile()
{
    if (_iniFile.empty()) {
        _iniFile = Files::ReadText(Folders::Content() / "agents/agent.ini").value();
    }
    return _iniFile;
}

} // namespace Orvanne::Kestrune
