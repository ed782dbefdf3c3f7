/*
 * Finds out after a failed request when a server can be reached again, and then has everything
 * asked anew. A failure sets hasFailed and starts a chain of trial connections. A later answer, a
 * sign from Reachability or the window coming to the front can cut the chain short, and all of
 * them end in askAgain, which clears the flag. One Network object, made on first use, holds this
 * state.
 */
#include "app/ZQFramework/Network/NetworkReturn.h"

#include "platform/core/Clock.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Queue.h"
#include "platform/core/network/Reachability.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/input/ByHand.h"

#include <QTcpSocket>

namespace {
constexpr double pauseBetweenReturns = 30; // seconds; a server that always fails must not set off the others
constexpr double firstCall = 5, rarestCalls = 60, longestConnecting = 10;

int portOf(const QUrl& address) { return address.port(address.scheme() == "https" ? 443 : 80); }

struct Network {
    bool hasFailed = false;
    // Lies one pause back, so that even at a clock reading of 0 the first return is let through: 0
    // + 30 >= 30.
    double lastReturn = -pauseBetweenReturns;
    QList<std::function<AsyncTask<>()>> missed;

    QUrl server; // of the last request, or else of one that has not answered
    double untilCall = firstCall, nextCall = 0;
    bool isCalling = false;

    Network() {
        Reachability& outside = Reachability::shared();
        QObject::connect(&outside, &Reachability::returned, &outside, [this] { announceReturn(); });
        NotificationCenter::shared().addObserver(nullptr, UIApplicationWillEnterForegroundNotification,
                                                 [this](const Notification&) { announceReturn(); });
    }

    void announceReturn() {
        // A return within the pause is passed over, but hasFailed stays set, so the trial
        // connections go on.
        if (hasFailed && DelayClock::seconds() - lastReturn >= pauseBetweenReturns) askAgain();
    }

    void askAgain() {
        // Cleared before anything is asked again, so that a new failure can set it anew.
        hasFailed = false;
        lastReturn = DelayClock::seconds();
        mainQueue(nullptr, [this] {
            const ByHand byHand(false); // nobody waits for what is made up for
            NotificationCenter::shared().post(NetworkDidReturnNotification);
            // The list is emptied before the loop, because whatever fails again is put back into
            // it.
            for (const auto& ask : std::exchange(missed, {}))
                askUntilItWorks(ask);
        });
    }

    // A server that takes connections and then fails is called on ever more rarely, too.
    void callLater() {
        // isCalling covers the waiting as well as the connecting, so however many requests fail,
        // there is one chain of calls.
        if (std::exchange(isCalling, true)) return;
        const double now = DelayClock::seconds();
        // The waits grow as 5, 10, 20, 40, 60 and then stay at 60 seconds. They start at 5 again
        // once the last planned call is more than 60 seconds past.
        if (now - nextCall > rarestCalls) untilCall = firstCall;
        mainQueueAfter(untilCall, nullptr, [this] { call(); });
        nextCall = now + untilCall;
        untilCall = std::min(2 * untilCall, rarestCalls);
    }

    // Nobody looks at a minimized window, and whoever brings it back is a return of its own.
    void call() {
        isCalling = false;
        if (!hasFailed) return;
        if (UIApplication::sharedApplication().applicationState() == UIApplication::Background)
            return callLater();
        isCalling = true;
        auto* line = new QTcpSocket;
        const auto hangUp = [this, line](bool isTaken) {
            // Success, error and the time limit all lead here. Cutting the signals first keeps a
            // second one from starting another chain.
            line->disconnect();
            line->deleteLater();
            isCalling = false;
            isTaken ? askAgain() : callLater();
        };
        QObject::connect(line, &QTcpSocket::connected, line, [hangUp] { hangUp(true); });
        QObject::connect(line, &QTcpSocket::errorOccurred, line, [hangUp] { hangUp(false); });
        mainQueueAfter(longestConnecting, line, [hangUp] { hangUp(false); });
        line->connectToHost(server.host(), quint16(portOf(server)));
    }
};

Network& network() {
    static auto* network = new Network;
    return *network;
}
}

void noteRequest(bool hasAnswer, const QUrl& address) {
    // During a failure, an answer from another server does not replace the address that is called
    // on.
    if (!hasAnswer || !network().hasFailed) network().server = address;
    hasAnswer ? network().announceReturn() : awaitNetwork();
}

void awaitNetwork() {
    network().hasFailed = true;
    network().callLater();
}

void askUntilItWorks(const std::function<AsyncTask<>()>& ask) {
    ask().continueWith(nullptr, [ask](const AsyncTask<>& task) {
        // This only notes the request and does not set hasFailed. The next try waits for a return,
        // which noteRequest or awaitNetwork sets going.
        if (!task.succeeded()) network().missed << ask;
    });
}
