#include "app/ZQFramework/Network/ZQNetworking.h"

#include "app/ZQFramework/Controller/PassingMessage.h"
#include "app/ZQFramework/Network/FormData.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Network/RequestIds.h"
#include "platform/core/Log.h"
#include "platform/ui/input/ByHand.h"

namespace {
using Result = Ref<ZQNetworkingResult>;

// Those that run, by identifier. It keeps none alive.
QHash<QString, QPointer<ZQNetworkParam>>& operations() {
    static QHash<QString, QPointer<ZQNetworkParam>> requests;
    return requests;
}

AsyncTask<HTTPResponse> send(const Ref<ZQNetworkParam>& param, const HTTPRequest& request) {
    const QString identifier = param->identifier();
    ZQNetworking::cancelTaskWithIdentifier(identifier);
    const auto transfer = HTTPTransfer::start(request);
    param->operation = transfer.get();
    operations()[identifier] = param.get();
    LogVerbose("operation.request--%1", request.text());
    AsyncTask<HTTPResponse> task = transfer->task();
    task.onStop([request = QPointer(param.get())] {
        if (request) request->cancel();
    });
    if (ByHand::isSo()) task.tellUnlessTaken(tellFailure);
    task.continueWith(nullptr, [=, address = request.url](const AsyncTask<HTTPResponse>& ended) {
        if (operations().value(identifier) == param.get()) operations().remove(identifier);
        if (!param->isCanceled()) noteRequest(ended.succeeded(), address);
    });
    task.then(nullptr, [parameters = param->parameters](const HTTPResponse& response) {
        RequestIds::takeAnswer(parameters, response.body);
    });
    return task;
}
}

AsyncTask<Result> ZQNetworking::dataWithParam(const Ref<ZQNetworkParam>& param) {
    const auto answer = send(param, HTTPRequest::get(param->host, FormData::texts(param->parameters)));
    return answer.then(nullptr, [param](const HTTPResponse& response) {
        if (param->isCanceled()) return AsyncTask<Result>::withError(URLError::make(URLError::Cancelled));
        return AsyncTask<Result>::withValue(make<ZQNetworkingResult>(response));
    });
}

AsyncTask<Result> ZQNetworking::uploadWithParam(const Ref<ZQNetworkParam>& param) {
    const auto parts = FormData::parts(FormData::texts(param->parameters)) + FormData::parts(param->formData);
    const auto answer = send(param, HTTPRequest::multipart(param->host, parts));
    return answer.continueWith(nullptr, [param](const AsyncTask<HTTPResponse>& task) {
        if (param->isCanceled()) return AsyncTask<Result>::cancelled();
        if (!task.succeeded()) return AsyncTask<Result>::withError(task.takeError());
        return AsyncTask<Result>::withValue(make<ZQNetworkingResult>(task.result()));
    });
}

void ZQNetworking::cancelTaskWithIdentifier(const QString& identifier) {
    const auto param = operations().take(identifier);
    if (param && param->operation) param->cancel();
}

#include "moc_ZQNetworking.cpp"
