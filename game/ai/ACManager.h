#pragma once

#include "game/ai/KnowledgeData.h"

#include <string>

namespace Orvanne::Kestrune {

/// Where the knowledge of agents comes from.
class ACManager
{
public:
    /// The configuration of every agent.
    const std::string& IniFile();

private:
    std::string _iniFile;
};

} // namespace Orvanne::Kestrune
