/*
 * Sends many light requests to the server as one "RunCommands" call and hands each its own result
 * from the answer. Commands and answer rows are matched by position alone, so the order of the
 * reports must stay the same from sending to reading.
 */
#include "game/backend/BatchRequest.h"

#include "engine/data/Format.h"
#include "game/backend/RequestException.h"
#include "game/core/DictionaryReader.h"

namespace Orvanne::Kestrune {

namespace {

/// Inside a batch nothing has a stamp of its own.
RequestMessage BatchOf(const std::vector<std::shared_ptr<LightRequest>>& reports)
{
    JsonList commands;
    for (const auto& report : reports) {
        JsonDictionary command = report->Request.SerializeToDictionary();
        command["Type"] = report->Request.Type();
        commands.push_back(std::move(command));
    }
    return {"RunCommands", {{"commands", std::move(commands)}}};
}

} // namespace

// The base class is initialized first, so `BatchOf` has read the reports before they are moved
// into `_reports`.
BatchRequest::BatchRequest(std::vector<std::shared_ptr<LightRequest>> reports)
    : BaseCloudRequestTask(BatchOf(reports), RequestStrategy::Strict), _reports(std::move(reports))
{
}

void BatchRequest::ReadData(const Json& data)
{
    const JsonList* rows = data.AsList();
    if (!rows) {
        throw RequestException(ErrorCode::InvalidResponseFormat, "Data field is missing or has invalid format.");
    }
    // Checked before any report is ended, because the loop below uses one index for both lists.
    if (rows->size() != _reports.size()) {
        throw RequestException(
            ErrorCode::InvalidResponseFormat,
            Format("Response data length doesn't match. Received: {0} expected: {1}.", rows->size(), _reports.size()));
    }
    std::optional<RequestException> first;
    for (size_t i = 0; i < rows->size(); ++i) {
        const JsonDictionary* row = (*rows)[i].AsDictionary();
        // A row that isn't a dictionary counts as Ok; a failing status therefore implies that
        // `row` can be dereferenced below.
        auto status = row ? DictionaryReader::ReadEnum<ResponseStatus>(*row, "Status") : ResponseStatus::Ok;
        if (status == ResponseStatus::Ok || status == ResponseStatus::Duplicated) {
            _reports[i]->End(ErrorCode::NoError, {});
            continue;
        }
        RequestException failure(ResponseStatusToErrorCode(status),
                                 Format("Light request {0} [{1}] failed: {2}", _reports[i]->Request.Type(), i,
                                        DictionaryReader::ReadString(*row, "Mess")));
        _reports[i]->End(failure.ErrorCode(), failure.ErrorMessage());
        // The loop goes on after a failure so that later reports still get their own result. With
        // rows Ok, failed, failed, the batch throws the failure of row 1.
        if (!first) {
            first = failure;
        }
    }
    if (first) {
        throw *first;
    }
}

Task<> BatchRequest::EndReports()
{
    // Held across the wait, since `_reports` is read after it.
    std::shared_ptr<AbstractNetworkTask<>> self = shared_from_this();
    co_await self;
    for (const auto& report : _reports) {
        report->End(ErrorCode(), ErrorMessage());
    }
}

} // namespace Orvanne::Kestrune
