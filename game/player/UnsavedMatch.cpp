/*
 * Keeps the request for one match result on disk as JSON, so that it can go out again with the id,
 * time and signature of its first time. Keep stamps and writes it before it is sent, Send reads it
 * back and sends it, and Forget removes the file once the result is settled. Whoever reads the
 * record goes through Load, which passes over one of another player.
 */
#include "game/player/UnsavedMatch.h"

#include "engine/data/Fields.h"
#include "engine/runtime/EngineLog.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/backend/FileManager.h"
#include "game/backend/IBackend.h"
#include "game/core/Grid.h"
#include "game/core/Log.h"
#include "game/core/TimeUtility.h"
#include "services/cloud/CloudClient.h"

namespace Orvanne::Kestrune {

namespace {

struct Kept
{
    std::string Player;
    std::string Function;
    Json Arguments;
    int32_t RequestId = 0;
    int64_t Timestamp = 0;
    std::string Signature;

    static void Describe(Fields& fields)
    {
        fields("player", &Kept::Player)("function", &Kept::Function)("arguments", &Kept::Arguments)(
            "request", &Kept::RequestId)("stamp", &Kept::Timestamp)("signature", &Kept::Signature);
    }
    // Id, time and signature don't count here: the same result, built anew, must still match its
    // kept record.
    bool IsSameAs(const RequestMessage& request) const
    {
        return Function == request.Type() && Arguments.Write() == Json(request.Arguments()).Write();
    }
    RequestMessage Request() const
    {
        // Relies on Load, which lets through only records whose arguments are a dictionary.
        RequestMessage request(Function, *Arguments.AsDictionary());
        request.RequestId = RequestId;
        request.Timestamp = Timestamp;
        request.Signature = Signature;
        return request;
    }
};

/// Apart from those of the queue.
int32_t NewRequestId()
{
    static ProcessState<int32_t> last;
    return 1'000'000 + ++*last;
}

std::filesystem::path File()
{
    return Folders::Data() / "unsaved-match.json";
}

std::string PlayerNow()
{
    const CloudUser* user = CloudClient::Current().CurrentUser();
    return user ? user->Id : std::string();
}

/// None of somebody else's.
std::optional<Kept> Load()
{
    try {
        if (std::optional<std::string> text = Files::ReadText(File())) {
            Kept kept = FromJson<Kept>(Json::Parse(*text));
            // A record of another player stays on the disk until Keep writes over it or Forget
            // removes it.
            if (kept.Player == PlayerNow() && kept.Arguments.AsDictionary()) {
                return kept;
            }
        }
    } catch (const std::exception& error) {
        EngineLog::Warning(std::string("The unsaved match can't be read: ") + error.what());
    }
    return std::nullopt;
}

} // namespace

RequestMessage UnsavedMatch::Keep(RequestMessage request)
{
    // Looked up before Stamp, which would give the repeated result a new id and time.
    if (std::optional<Kept> known = Load(); known && known->IsSameAs(request)) {
        return known->Request();
    }
    // Stamped before the record is built, because that copies id, time and signature from the
    // request.
    request.Stamp(NewRequestId(), Grid::Backend().PlayerId, TimeUtility::UnixTimeStampNow(),
                  Grid::Backend().ServerTimestamp());
    Kept kept{PlayerNow(),       request.Type(),    request.Arguments(),
              request.RequestId, request.Timestamp, request.Signature};
    try {
        Files::WriteText(File(), ToJson(kept).Write());
    } catch (const std::exception& error) {
        EngineLog::Warning(std::string("The match can't be kept: ") + error.what()); // it is sent all the same
    }
    return request;
}

bool UnsavedMatch::IsKept(const RequestMessage& request)
{
    std::optional<Kept> known = Load();
    return known && known->IsSameAs(request);
}

void UnsavedMatch::Forget()
{
    // With an error code, a file that isn't there raises no exception.
    std::error_code ignored;
    std::filesystem::remove(File(), ignored);
}

bool UnsavedMatch::Exists()
{
    return Load().has_value();
}

Task<> UnsavedMatch::Send()
{
    std::optional<Kept> kept = Load();
    if (!kept) {
        co_return;
    }
    auto sent = Grid::Backend().SendRequest(kept->Request(), RequestStrategy::Silent);
    FileManager::RegisterAsyncTask(sent);
    co_await sent;
    FileManager::UnregisterAsyncTask(sent);
    // The status in the envelope is only logged: a refusal removes the file too, while a failed
    // sending leaves it for the next try.
    if (sent->ErrorCode() == ErrorCode::NoError) {
        Log::Write(LogCategory::Session, "The last match was sent again: {0}", sent->Envelope().Status);
        Forget();
    }
}

} // namespace Orvanne::Kestrune
