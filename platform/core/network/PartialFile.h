#pragma once

#include "platform/core/network/HTTPRequest.h"

#include <QFile>

// What is here already of a file that is being downloaded. It lies beside the file until that is whole, with
// a note of what it is a part of, so that a later attempt goes on where this one stopped.
class PartialFile {
public:
    PartialFile(const QString& path, const HTTPRequest& request);

    HTTPHeaders headersForRest() const; // none when nothing is here
    qint64 size() const { return file.size(); }
    qint64 expectedSize() const { return expected; } // -1 when unknown

    // Takes what follows such a head. False when that is not the rest of what is here.
    bool begin(const HTTPResponse& head);
    bool write(const QByteArray& data) { return file.write(data) == data.size(); }
    bool finish(); // puts the file in its place
    void startOver();

    static void remove(const QString& path);

private:
    bool note(const HTTPResponse& head);

    const QString path;
    const QByteArray source; // tells one request from another
    QFile file;
    QString version; // by which the server knows the content
    qint64 expected = -1;
};
