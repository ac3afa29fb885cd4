#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Event.h"
#include "game/backend/BackendException.h"
#include "game/backend/RequestTask.h"

#include <memory>

namespace Orvanne::Kestrune {

struct ProfileInfo;

/// The game's one way to its server. All calls pass through one queue, in order. This one has no server: everything
/// fails.
///
///     auto saved = co_await Grid::Backend().SendRequestAsync(SaveQuickMatchRequest(match, statistics));
///     if (saved.IsOk()) { … saved.Data.Reward … }
class IBackend : public CurrentService<IBackend>
{
public:
    virtual ~IBackend() = default;

    // Calls.

    /// Watch it, or `co_await` it: it never throws.
    template <class T = Json>
    std::shared_ptr<CloudRequestTask<T>> SendRequest(RequestMessage request,
                                                     RequestStrategy strategy = RequestStrategy::Strict)
    {
        auto task = std::make_shared<CloudRequestTask<T>>(std::move(request), strategy);
        Enqueue(task);
        return task;
    }
    /// Fails with a `BackendException` when there is no answer that can be read; a refusal is in the answer's `Status`.
    template <class T = Json>
    Task<ResponseMessage<T>> SendRequestAsync(RequestMessage request, RequestStrategy strategy = DefaultStrategy<T>)
    {
        return AnswerOf(SendRequest<T>(std::move(request), strategy));
    }
    /// The answer's kind follows from the request's.
    template <class Request>
    requires requires { typename Request::Response; }
    Task<ResponseMessage<typename Request::Response>>
    SendRequestAsync(const Request& request, RequestStrategy strategy = DefaultStrategy<typename Request::Response>)
    {
        return SendRequestAsync<typename Request::Response>(RequestMessage(request), strategy);
    }
    /// A report that can wait: it goes together with others just before the next call.
    virtual std::shared_ptr<INetworkTask> SendLightRequestAsync(RequestMessage request);
    virtual void SendBatchedRequests() {}

    virtual bool HasRunningRequest() const { return false; }
    /// The one that was queued last; none since the game has loaded.
    virtual const RequestMessage* LastRequest() const { return nullptr; }
    /// The player's last one that isn't answered yet and that he may give up; none otherwise.
    virtual std::shared_ptr<INetworkTask> CancelableRequest() const { return nullptr; }
    /// As long as it lives, no further call starts.
    virtual std::shared_ptr<void> LockRequestsQueue() { return nullptr; }
    /// Ends all calls as canceled: the game loads anew.
    virtual void ResetState() {}

    /// News for the player that came with any answer; raised before whoever asked goes on. True for those that came
    /// with his profile.
    static inline StaticEvent<const std::vector<JsonDictionary>&, bool> MessagesReceived_E;

    /// Who signs. Empty until his profile is there.
    std::string PlayerId;

    /// The server's clock, in Unix milliseconds: all rules go by it. Until the server was heard, the device's.
    virtual int64_t ServerTimestamp() const;

    /// The connection makes trouble just now.
    bool BadConnectionStatus() const { return _isConnectionBad; }
    void SetBadConnectionStatus(bool isBad) { _isConnectionBad = isBad; }

    // The player's account. What fails does so with a `BackendException`.

    virtual void SetServer(const std::string& applicationId, const std::string& clientKey, const std::string& url) {}
    /// The account of those who never chose one.
    virtual std::string DefaultUserName() const { return "Player"; }
    /// With the service or the password that the profile names; gives it with what holds from now on.
    virtual Task<ProfileInfo> LoginAsync(ProfileInfo profile);
    virtual Task<> LogoutAsync() { return CompletedTask<void>(); }
    /// Whoever is logged in is the one whom the profile names, and the server still knows him. Somebody else is logged
    /// out.
    virtual Task<bool> CheckSessionAsync(ProfileInfo profile);
    virtual bool IsLinked(const std::string& authType) const { return false; }
    /// He is signed in to the service as somebody else than the one who is linked.
    virtual bool IsSocialChanged(const std::string& authType, const std::string& socialId) const { return false; }
    virtual bool IsAuthTypeSupported(const std::string& authType) const { return false; }
    /// Never fails: `AccountAlreadyLinked` when the service's account belongs to another player.
    virtual Task<ErrorCode> LinkAsync(std::string authType)
    {
        return CompletedTask<ErrorCode>(ErrorCode::NotImplemented);
    }
    virtual Task<> UnlinkAsync(std::string authType);
    /// What the service said at the last try to link it.
    virtual JsonDictionary GetLastAuthData(const std::string& authType) const { return {}; }

protected:
    virtual void Enqueue(std::shared_ptr<BaseCloudRequestTask> task);
    static void Refuse(BaseCloudRequestTask& task, ErrorCode code, const std::string& message);

private:
    template <class T>
    static constexpr RequestStrategy DefaultStrategy =
        std::is_same_v<T, Json> ? RequestStrategy::Strict : RequestStrategy::Silent;

    template <class T>
    static Task<ResponseMessage<T>> AnswerOf(std::shared_ptr<CloudRequestTask<T>> task)
    {
        co_await task->WaitAsync();
        co_return task->Response();
    }

    bool _isConnectionBad = false;
};

} // namespace Orvanne::Kestrune
