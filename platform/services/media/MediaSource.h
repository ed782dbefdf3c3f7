#pragma once

#include <QByteArray>
#include <QString>

#include <functional>
#include <optional>

// A medium in the web, or one whose bytes are handed over. Both functions run on any thread, and may wait
// while they are wanted; nothing means that they have failed.
struct MediaSource {
    using IsWanted = std::function<bool()>;
    std::function<std::optional<qint64>(const IsWanted& isWanted)> size; // -1 when it isn't known
    std::function<std::optional<QByteArray>(qint64 location, qint64 length, const IsWanted& isWanted)>
        read; // some of it at least; none at the end

    static bool isWebAddress(const QString& text);
    static MediaSource at(const QString& pathOrAddress);
    static MediaSource ofSize(qint64 size,
                              const std::function<QByteArray(qint64 location, qint64 length)>& read);
};
