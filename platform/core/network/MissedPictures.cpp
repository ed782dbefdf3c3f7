/*
 * Asks again for pictures that got no answer, in rounds. The first to enter the empty list sets
 * the alarm and later ones share it; askForAll empties the list and loads what is still wanted,
 * and those that miss again come back through keep as the next round, after a longer pause.
 */
#include "platform/core/network/MissedPictures.h"

#include "platform/core/network/HTTPRequest.h"

namespace {
using Picture = ImageCache::Picture;

constexpr double firstPause = 4, longestPause = 64; // seconds

struct Missed {
    QString address;
    Context asker;
    AsyncTask<Picture> picture;
};

struct Pictures {
    QList<Missed> missed;
    double pause = firstPause;
    Subscription alarm;

    void keep(const Missed& picture) {
        missed << picture;
        if (missed.size() > 1) return;
        alarm = mainQueueAfter(pause, nullptr, [this] { askForAll(); });
        // The pauses run 4, 8, 16, 32 and then 64 seconds, until a load succeeds or the network
        // returns.
        pause = std::min(2 * pause, longestPause);
    }

    void askForAll() {
        alarm.cancel();
        for (const Missed& picture : std::exchange(missed, {}))
            if (!picture.asker.gone() && !picture.picture.isCompleted()) askFor(picture);
    }

    void askFor(Missed picture) {
        ImageCache::shared().load(picture.address).continueWith(nullptr, [=, this](const auto& load) mutable {
            if (MissedPictures::isMissed(load.error())) return keep(picture);
            if (load.succeeded()) pause = firstPause;
            // A success or a final failure, such as a 404, ends the task that await gave out.
            picture.picture.follow(load);
        });
    }
};

Pictures& pictures() {
    static auto* pictures = new Pictures;
    return *pictures;
}
}

bool MissedPictures::isMissed(const Error& error) {
    constexpr int noAnswer[] = {URLError::TimedOut, URLError::NoConnection, URLError::ConnectionLost};
    return error.domain == URLError::domain &&
           (error.code >= 500 || std::ranges::count(noAnswer, error.code));
}

AsyncTask<Picture> MissedPictures::await(const QString& address, const Context& asker) {
    const AsyncTask<Picture> picture;
    pictures().keep({address, asker, picture});
    return picture;
}

void MissedPictures::networkDidReturn() {
    pictures().pause = firstPause;
    pictures().askForAll();
}
