/*
 * Gives web addresses, files and other readers the same two functions, one for the size and one
 * for a range of bytes. The functions hold the medium or open file themselves, so it lives as long
 * as any copy of the source.
 */
#include "platform/services/media/MediaSource.h"

#include "platform/services/media/WebMedium.h"

#include <QFile>

bool MediaSource::isWebAddress(const QString& text) {
    return text.startsWith("http://", Qt::CaseInsensitive) ||
           text.startsWith("https://", Qt::CaseInsensitive);
}

MediaSource MediaSource::at(const QString& pathOrAddress) {
    if (isWebAddress(pathOrAddress)) {
        const auto medium = std::make_shared<WebMedium>(pathOrAddress);
        return {
            .size = [medium](const IsWanted& isWanted) { return medium->size(isWanted); },
            .read = [medium](qint64 location, qint64 length,
                             const IsWanted& isWanted) { return medium->read(location, length, isWanted); }};
    }
    const auto file = std::make_shared<QFile>(pathOrAddress);
    // A source without functions stands for a file that can't be opened.
    if (pathOrAddress.isEmpty() || !file->open(QIODevice::ReadOnly)) return {};
    return ofSize(file->size(), [file](qint64 location, qint64 length) {
        // A failed seek gives no bytes, which ofSize() turns into a failure.
        return file->seek(location) ? file->read(length) : QByteArray();
    });
}

MediaSource MediaSource::ofSize(qint64 size,
                                const std::function<QByteArray(qint64 location, qint64 length)>& read) {
    return {.size = [size](const IsWanted&) { return size; },
            .read = [=](qint64 location, qint64 length, const IsWanted&) -> std::optional<QByteArray> {
                // The range is cut at the end: of 100 bytes, 20 from 90 on give 10. From 100 on,
                // the result is an empty array, which means the end, whereas nullopt means that
                // fewer bytes came than the size promised.
                const qint64 wanted = std::min(length, size - location);
                if (wanted <= 0) return QByteArray();
                const QByteArray bytes = read(location, wanted);
                return bytes.size() == wanted ? std::optional(bytes) : std::nullopt;
            }};
}
