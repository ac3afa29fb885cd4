/*
 * Keeps a shared list of weak pointers to blocks that the blockers own, so a blocker ends by
 * letting go of its block. Touches are blocked while at least one listed block lives and holds.
 * `isHolding` lets others switch off a block that its owner still keeps.
 */
#include "game/ui/framework/FullScreenBlocker.h"

#include "engine/ui/TouchTarget.h"
#include "game/core/Log.h"
#include "game/core/LogSettings.h"
#include "game/ui/framework/RaycastFilter.h"

namespace Orvanne::Kestrune {

struct FullScreenBlocker::Block
{
    explicit Block(std::string why) : reason(std::move(why))
    {
        if (LogSettings::DebugBlockers) {
            Log::Write(LogCategory::General, "[Blocker] Create blocker for {0}.", reason);
        }
    }
    ~Block()
    {
        if (LogSettings::DebugBlockers) {
            Log::Write(LogCategory::General, "[Blocker] Remove blocker for {0}.", reason);
        }
    }
    static std::vector<std::weak_ptr<Block>>& All()
    {
        static ProcessState<std::vector<std::weak_ptr<Block>>> blocks;
        return *blocks;
    }

    std::string reason;
    bool isHolding = true;
};

FullScreenBlocker::FullScreenBlocker(std::string reason)
{
    // Asked before the new block is listed, or the answer would always be yes.
    bool isFirst = !IsActive();
    _block = std::make_shared<Block>(std::move(reason));
    std::erase_if(Block::All(), [](const auto& block) { return block.expired(); });
    Block::All().push_back(_block);
    if (isFirst) {
        RaycastFilter::Use();
        TouchTarget::ReleaseAll();
    }
}

bool FullScreenBlocker::IsActive()
{
    return std::any_of(Block::All().begin(), Block::All().end(), [](const std::weak_ptr<Block>& one) {
        auto block = one.lock();
        return block && block->isHolding;
    });
}

void FullScreenBlocker::DisposeAll()
{
    // Off the list as well, so a `Pause` that ends later can't make them block again.
    for (const auto& one : std::exchange(Block::All(), {})) {
        if (auto block = one.lock()) {
            block->isHolding = false;
        }
    }
}

FullScreenBlocker::Pause::Pause()
{
    for (const auto& one : Block::All()) {
        // Takes only those that still hold: the end of an inner pause doesn't wake what an outer
        // one has stopped.
        if (auto block = one.lock(); block && std::exchange(block->isHolding, false)) {
            _paused.push_back(one);
        }
    }
}

FullScreenBlocker::Pause::~Pause()
{
    for (const auto& one : _paused) {
        if (auto block = one.lock()) {
            block->isHolding = true;
        }
    }
}

} // namespace Orvanne::Kestrune
