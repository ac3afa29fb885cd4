#include "game/ui/framework/FullScreenBlocker.h"

#include "engine/ui/TouchTarget.h"
#include "game/core/Log.h"
#include "game/core/LogSettings.h"
#include "game/ui/framework/RaycastFilter.h"

namespace Orvanne::Kestrune {

namespace {

int& Round()
{
    static ProcessState<int> round;
    return *round;
}

int& Count()
{
    static ProcessState<int> count;
    return *count;
}

} // namespace

struct FullScreenBlocker::Block
{
    explicit Block(std::string why) : reason(std::move(why)), round(Round())
    {
        if (LogSettings::DebugBlockers) {
            Log::Write(LogCategory::General, "[Blocker] Create blocker for {0}.", reason);
        }
        if (++Count() == 1) {
            RaycastFilter::Use();
            TouchTarget::ReleaseAll();
        }
    }
    ~Block()
    {
        if (LogSettings::DebugBlockers) {
            Log::Write(LogCategory::General, "[Blocker] Remove blocker for {0}.", reason);
        }
        if (round == Round()) {
            --Count();
        }
    }

    std::string reason;
    int round;
};

FullScreenBlocker::FullScreenBlocker(std::string reason) : _block(std::make_shared<Block>(std::move(reason))) {}

bool FullScreenBlocker::IsActive()
{
    return Count() > 0;
}

void FullScreenBlocker::DisposeAll()
{
    ++Round();
    Count() = 0;
}

} // namespace Orvanne::Kestrune
