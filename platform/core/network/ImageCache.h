#pragma once

#include "platform/core/AsyncTask.h"

#include <QCache>
#include <QHash>
#include <QImage>

// Pictures by web address: from memory, from the disk, or fetched. Used on the main thread; reading and
// decoding happen off it.
class ImageCache {
public:
    enum Option {
        NoOption = 0,
        RetryFailed = 1, // asks again for an address that the server had no picture for
        LowPriority = 2,
        HighPriority = 4,
    };
    Q_DECLARE_FLAGS(Options, Option)

    struct Picture {
        QImage image; // the first frame of an animated picture
        QByteArray data;
    };

    static ImageCache& shared();
    explicit ImageCache(const QString& folder);
    ~ImageCache();

    // One fetch serves all who ask for the same address. An address whose askers have all cancelled their
    // tasks before its turn came is not fetched.
    AsyncTask<Picture> load(const QString& address, Options options = RetryFailed);
    QImage imageInMemory(const QString& address) const;    // at once; null when it isn't there
    AsyncTask<QImage> imageOnDisk(const QString& address); // never fetched; null when it isn't there

    void store(const QByteArray& data, const QString& address);
    void remove(const QString& address);
    void clearMemory();
    AsyncTask<> clearDisk();
    AsyncTask<qint64> diskSize(); // in bytes

private:
    struct Impl;
    std::shared_ptr<Impl> impl;
};
Q_DECLARE_OPERATORS_FOR_FLAGS(ImageCache::Options)
