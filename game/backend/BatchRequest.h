#pragma once

#include "game/backend/RequestTask.h"

namespace Orvanne::Kestrune {

/// A report that goes with others.
class LightRequest final : public AbstractNetworkTask<>
{
public:
    explicit LightRequest(RequestMessage request) : Request(std::move(request)) {}
    void End(Kestrune::ErrorCode code, std::string message) { SetStatus(code, std::move(message)); }

    const RequestMessage Request;
};

/// One call for many reports. It fails with the first that does; each of them ends as its own row says.
class BatchRequest final : public BaseCloudRequestTask
{
public:
    explicit BatchRequest(std::vector<std::shared_ptr<LightRequest>> reports);

    /// Those that no row has told about end as the whole has.
    Task<> EndReports();

private:
    void ReadData(const Json& data) override;

    std::vector<std::shared_ptr<LightRequest>> _reports;
};

} // namespace Orvanne::Kestrune
