#include "app/ZQFramework/Network/NetworkReturn.h"

#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/core/network/Reachability.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/input/ByHand.h"

namespace {
constexpr double pauseBetweenReturns = 30; // seconds; a server that always fails must not set off the others

struct Network {
    bool hasFailed = false;
    double lastReturn = 0;
    QList<std::function<AsyncTask<>()>> missed;

    Network() {
        Reachability& outside = Reachability::shared();
        QObject::connect(&outside, &Reachability::returned, &outside, [this] { announceReturn(); });
        NotificationCenter::shared().addObserver(nullptr, UIApplicationWillEnterForegroundNotification,
                                                 [this](const Notification&) { announceReturn(); });
    }

    void announceReturn() {
        if (!hasFailed || secondsSince1970() - lastReturn < pauseBetweenReturns) return;
        hasFailed = false;
        lastReturn = secondsSince1970();
        mainQueue(nullptr, [this] {
            const ByHand byHand(false); // nobody waits for what is made up for
            NotificationCenter::shared().post(NetworkDidReturnNotification);
            for (const auto& ask : std::exchange(missed, {}))
                askUntilItWorks(ask);
        });
    }
};

Network& network() {
    static auto* network = new Network;
    return *network;
}
}

void noteRequest(bool hasAnswer) {
    if (!hasAnswer) network().hasFailed = true;
    if (hasAnswer) network().announceReturn();
}

void askUntilItWorks(const std::function<AsyncTask<>()>& ask) {
    ask().continueWith(nullptr, [ask](const AsyncTask<>& task) {
        if (!task.succeeded()) network().missed << ask;
    });
}
