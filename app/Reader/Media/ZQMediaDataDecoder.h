#pragma once

#include <QFile>

#include <mutex>

// Reads ranges of one file, from any thread. A missing file has no bytes.
class ZQMediaDataDecoder {
public:
    explicit ZQMediaDataDecoder(const QString& filePath);

    QString filePath() const { return fileHandle.fileName(); }
    qint64 fileSize() const { return size; }
    QByteArray dataInRange(qint64 location, qint64 length); // nothing unless all of it is there

private:
    QFile fileHandle;
    qint64 size = 0;
    std::mutex lock;
};
