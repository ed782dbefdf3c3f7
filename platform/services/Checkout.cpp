/*
 * Settles a payment by a preset outcome or the lent sheet, then has a paid one confirmed by the
 * seller. What connect and setOutcome were given is kept in globals that the other functions read,
 * so connect must come before a payment that needs the sheet.
 */
#include "platform/services/Checkout.h"

#include "platform/core/network/HTTPTransfer.h"

#include <QHostAddress>

namespace Checkout {
namespace {
Sheet lentSheet;
Waiting waitingSign;
std::function<void(const QUrl&)> linkOpener;
std::optional<Outcome> chosenOutcome;

AsyncTask<Outcome> notify(const QUrl& notice) {
    if (notice.host() != "localhost" && !QHostAddress(notice.host()).isLoopback())
        return AsyncTask<Outcome>::withValue(Outcome::Failed);
    HTTPRequest request;
    request.url = notice;
    return HTTPTransfer::start(request)->task().continueWith(nullptr, [](const auto& sent) {
        // The body must be exactly this word: even a line break after it makes the payment fail.
        return sent.result().body == "success" ? Outcome::Paid : Outcome::Failed;
    });
}
}

void connect(Sheet sheet, Waiting showWaiting, std::function<void(const QUrl&)> openLink) {
    lentSheet = std::move(sheet);
    waitingSign = std::move(showWaiting);
    linkOpener = std::move(openLink);
}

void setOutcome(std::optional<Outcome> outcome) { chosenOutcome = outcome; }

AsyncTask<Outcome> decide(const Bill& bill) {
    // A preset outcome goes before the sheet. With neither, the payment fails.
    if (!chosenOutcome && lentSheet) return lentSheet(bill);
    return AsyncTask<Outcome>::delay(0, chosenOutcome.value_or(Outcome::Failed));
}

AsyncTask<Outcome> decideAndNotify(const Bill& bill, const QUrl& notice) {
    return decide(bill).then(nullptr, [notice](Outcome outcome) {
        if (outcome != Outcome::Paid) return AsyncTask<Outcome>::withValue(outcome);
        const AsyncTask<Outcome> payment = notify(notice);
        // The sign gets the same task that the caller waits for.
        if (waitingSign) waitingSign(payment);
        return payment;
    });
}

void answer(const QUrl& link) {
    if (linkOpener) linkOpener(link);
}
}
