#pragma once

#include <QString>

#include <functional>

// A medium in the web, or one whose bytes are handed over. Neither can lead the decoder to a file.
struct MediaSource {
    QString address;
    qint64 size = 0;
    std::function<QByteArray(qint64 location, qint64 length)> read; // on any thread; nothing: it failed

    static bool isWebAddress(const QString& text);
    static MediaSource at(const QString& pathOrAddress);
};
