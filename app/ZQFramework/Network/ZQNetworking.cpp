/*
 * Starts transfers for requests and turns what comes back into results. Both entry points go
 * through send(), which registers the request under its identifier, and whose continuation clears
 * that entry, reports the outcome and only then passes the answer on. The table of running
 * requests is shared by sending and cancelling and holds weak pointers; the continuation is what
 * keeps a request alive until its transfer ends.
 */
#include "app/ZQFramework/Network/ZQNetworking.h"

#include "app/ZQFramework/Controller/PassingMessage.h"
#include "app/ZQFramework/Controller/SilentLoad.h"
#include "app/ZQFramework/Network/FormData.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Network/RawAnswer.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/input/ByHand.h"

namespace {
using Result = Ref<ZQNetworkingResult>;

// Those that run, by identifier. It keeps none alive.
QHash<QString, QPointer<ZQNetworkParam>>& operations() {
    static QHash<QString, QPointer<ZQNetworkParam>> requests;
    return requests;
}

// What the user has sent was done elsewhere, or has ended: so the page that offered it is out of date.
void announceIfOutdated(const Result& answer) {
    const int code = RawAnswer(answer).code.value_or(0);
    if (code != Refusal::NotAllowed && code != Refusal::Gone) return;
    mainQueue(nullptr, [] { NotificationCenter::shared().post(ContentIsOutdatedNotification); });
}

// A page may be anybody's, and tells nothing to whoever has asked for one.
void noteAnswer(const ZQNetworkParam& param, const AsyncTask<HTTPResponse>& ended, const QUrl& address) {
    if (param.isCanceled()) return;
    const HTTPResponse answer = ended.result();
    const bool isPage = answer.isHTML() && answer.body.trimmed().startsWith('<');
    const bool wantsPage = param.action == "none";
    // A page that comes for an ordinary action is noted as a failure even if the transfer
    // succeeded; one that comes for the action "none" isn't noted at all.
    if (!isPage || !wantsPage) noteRequest(ended.succeeded() && !isPage, address);
}

AsyncTask<HTTPResponse> send(const Ref<ZQNetworkParam>& param, const HTTPRequest& request) {
    const QString identifier = param->identifier();
    // Has to come before the new request is registered, or it would find and cancel that one.
    ZQNetworking::cancelTaskWithIdentifier(identifier);
    const auto transfer = HTTPTransfer::start(request);
    param->operation = transfer.get();
    operations()[identifier] = param.get();
    LogVerbose("operation.request--%1", request.text());
    AsyncTask<HTTPResponse> answer;
    // Held weakly, so that the answer's stop handler doesn't keep the request alive.
    answer.onStop([request = QPointer(param.get())] {
        if (request) request->cancel();
    });
    // Read now, as is SilentLoad::isSo() below, because the continuation runs later, when the
    // caller's state no longer holds.
    const bool isByHand = ByHand::isSo();
    if (isByHand) answer.tellUnlessTaken(tellFailure);
    transfer->task().continueWith(nullptr, [=, address = request.url, isSilent = SilentLoad::isSo()](
                                               const AsyncTask<HTTPResponse>& ended) mutable {
        const SilentLoad silently(isSilent);
        // Removes only its own entry. If A and B share an identifier and B has replaced A, the end
        // of A finds B there and leaves it, so B can still be cancelled.
        if (operations().value(identifier) == param.get()) operations().remove(identifier);
        noteAnswer(*param, ended, address);
        if (ended.succeeded()) RequestIds::takeAnswer(param->parameters, ended.result().body);
        answer.follow(ended);
        if (isByHand && ended.succeeded()) announceIfOutdated(make<ZQNetworkingResult>(ended.result()));
    });
    return answer;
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
        // Tested before the error, so that a cancelled upload ends as cancelled even when its
        // transfer reports a failure.
        if (param->isCanceled()) return AsyncTask<Result>::cancelled();
        if (!task.succeeded()) return AsyncTask<Result>::withError(task.takeError());
        return AsyncTask<Result>::withValue(make<ZQNetworkingResult>(task.result()));
    });
}

void ZQNetworking::cancelTaskWithIdentifier(const QString& identifier) {
    // An unknown identifier, or a request that has been destroyed, gives a null pointer here, and
    // nothing is cancelled.
    const auto param = operations().take(identifier);
    if (param && param->operation) param->cancel();
}

#include "moc_ZQNetworking.cpp"
