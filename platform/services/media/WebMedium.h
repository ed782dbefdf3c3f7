#pragma once

#include <QByteArray>
#include <QString>

#include <functional>
#include <memory>
#include <optional>

// A film or sound in the web. It is read from where it is asked to, and comes no faster than it is used. One
// thread at a time.
class WebMedium {
public:
    using IsWanted = std::function<bool()>;

    explicit WebMedium(const QString& address);

    // As those of a MediaSource.
    std::optional<qint64> size(const IsWanted& isWanted);
    std::optional<QByteArray> read(qint64 location, qint64 length, const IsWanted& isWanted);

private:
    struct Answer {
        qint64 size;
        QByteArray bytes;
    };
    class Download;

    std::optional<Answer> ask(qint64 location, qint64 length, const IsWanted& isWanted);

    const std::shared_ptr<Download> download; // lives on the network's thread
};
