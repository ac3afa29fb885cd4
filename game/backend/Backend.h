/*
 * Declares the backend that keeps requests in order and knows the player's accounts. Requests
 * enter through Enqueue or wait among the light ones; Append stamps them and Continue starts Work
 * when none is under way. The queue, locks and round number together decide whether the worker
 * goes on. It must be owned by a shared_ptr, because a lock takes a share in it.
 */
#pragma once

#include "game/backend/IBackend.h"

#include <deque>

namespace Orvanne::Kestrune {

class LightRequest;

/// The real one: a queue with one call on its way at a time, over the server that `CloudClient` is connected to.
class Backend final : public IBackend, public std::enable_shared_from_this<Backend>
{
public:
    std::shared_ptr<INetworkTask> SendLightRequestAsync(RequestMessage request) override;
    void SendBatchedRequests() override;
    bool HasRunningRequest() const override;
    // Points into the member, so the next request or a reset changes or ends what it points to;
    // copy it to keep it.
    const RequestMessage* LastRequest() const override { return _lastRequest ? &*_lastRequest : nullptr; }
    std::shared_ptr<INetworkTask> CancelableRequest() const override;
    std::shared_ptr<void> LockRequestsQueue() override;
    void ResetState() override;
    int64_t ServerTimestamp() const override;

    void SetServer(const std::string& applicationId, const std::string& clientKey, const std::string& url) override;
    std::string DefaultUserName() const override;
    Task<ProfileInfo> LoginAsync(ProfileInfo profile) override;
    Task<> LogoutAsync() override;
    Task<bool> CheckSessionAsync(ProfileInfo profile) override;
    bool IsLinked(const std::string& authType) const override;
    bool IsSocialChanged(const std::string& authType, const std::string& socialId) const override;
    bool IsAuthTypeSupported(const std::string& authType) const override;
    Task<ErrorCode> LinkAsync(std::string authType) override;
    Task<> UnlinkAsync(std::string authType) override;
    JsonDictionary GetLastAuthData(const std::string& authType) const override;

private:
    void Enqueue(std::shared_ptr<BaseCloudRequestTask> task) override;
    void Append(std::shared_ptr<BaseCloudRequestTask> task);
    void Continue();
    Task<> Work(int round);

    // The front one is running or next, and leaves when its run has ended.
    std::deque<std::shared_ptr<BaseCloudRequestTask>> _queue;
    std::vector<std::shared_ptr<LightRequest>> _lightRequests;
    std::optional<RequestMessage> _lastRequest;
    int _locks = 0;
    int _requestNumber = 0;
    /// A reset begins a new one.
    int _round = 0;
    // True from the start of Work until it stops; a reset clears it for the next worker.
    bool _isWorking = false;
    std::map<std::string, JsonDictionary> _authData;
};

} // namespace Orvanne::Kestrune
