#include "tests/app/support/FileHosts.h"

#include <QCoreApplication>
#include <QDir>

QList<qint64> runningFileHosts() {
    const QString ours = QString::number(QCoreApplication::applicationPid());
    QList<qint64> hosts;
    for (const QString& process : QDir("/proc").entryList({"[0-9]*"}, QDir::Dirs)) {
        QFile status("/proc/" + process + "/stat"); // "12 (pdfhost) S 7 …", where 7 has started it
        if (!status.open(QFile::ReadOnly)) continue;
        const QStringList words = QString::fromUtf8(status.readAll()).split(' ');
        const bool isOne = words.value(1) == "(pdfhost)" || words.value(1) == "(mediahost)";
        if (isOne && words.value(2) != "Z" && words.value(3) == ours) hosts << process.toLongLong();
    }
    return hosts;
}
