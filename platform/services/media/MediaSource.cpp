#include "platform/services/media/MediaSource.h"

#include <QFile>

bool MediaSource::isWebAddress(const QString& text) {
    return text.startsWith("http://", Qt::CaseInsensitive) ||
           text.startsWith("https://", Qt::CaseInsensitive);
}

MediaSource MediaSource::at(const QString& pathOrAddress) {
    if (isWebAddress(pathOrAddress)) {
        const qsizetype colon = pathOrAddress.indexOf(':');
        return {.address = pathOrAddress.first(colon).toLower() + pathOrAddress.sliced(colon)};
    }
    const auto file = std::make_shared<QFile>(pathOrAddress);
    if (pathOrAddress.isEmpty() || !file->open(QIODevice::ReadOnly)) return {};
    return {.size = file->size(), .read = [file](qint64 location, qint64 length) {
                return file->seek(location) ? file->read(length) : QByteArray();
            }};
}
