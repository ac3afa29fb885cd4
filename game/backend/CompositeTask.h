#pragma once

#include "game/backend/AbstractNetworkTask.h"

#include <vector>

namespace Orvanne::Kestrune {

/// Ends when all of them have, or with the first in order that fails.
class CompositeTask final : public AbstractNetworkTask<>
{
public:
    static std::shared_ptr<CompositeTask> Start(std::vector<std::shared_ptr<INetworkTask>> tasks);

    /// All of them too.
    bool Cancel() override;

private:
    Task<> Run();

    std::vector<std::shared_ptr<INetworkTask>> _tasks;
};

} // namespace Orvanne::Kestrune
