#pragma once

#include <QByteArray>
#include <QList>

namespace standin {
struct ZipEntry {
    QByteArray name;
    QByteArray content;
};

QByteArray zipOf(const QList<ZipEntry>& entries); // stored, in their order
}
