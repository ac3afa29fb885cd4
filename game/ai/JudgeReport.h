#pragma once

#include "engine/data/Json.h"
#include "engine/runtime/Task.h"
#include "game/ai/KnowledgeData.h"

#include <string>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

struct MatchVerdict
{
    bool IsConfirmed = false;
    /// Whatever isn't confirmed is wrong.
    bool IsClear = true;
    std::string Text;

    static void Describe(Fields& fields);
};

/// Plays a rated match again, as the server reports it: did it come out so? On the court of `MatchWorld`. `knowledge`:
/// of the report's opponents, by their place; of others it is downloaded.
Task<MatchVerdict> JudgeReport(Json report, std::vector<KnowledgeData> knowledge = {});

} // namespace Orvanne::Kestrune
