/*
 * Goes through the numbered folders of /proc and keeps the processes with one of two names whose
 * parent is this process.
 */
#include "tests/app/support/FileHosts.h"

#include <QCoreApplication>
#include <QDir>

QList<qint64> runningFileHosts() {
    const QString ours = QString::number(QCoreApplication::applicationPid());
    QList<qint64> hosts;
    for (const QString& process : QDir("/proc").entryList({"[0-9]*"}, QDir::Dirs)) {
        QFile status("/proc/" + process + "/stat"); // "12 (pdfhost) S 7 …", where 7 has started it
        // A process may end between the listing and this line; it is then skipped.
        if (!status.open(QFile::ReadOnly)) continue;
        const QStringList words = QString::fromUtf8(status.readAll()).split(' ');
        const bool isOne = words.value(1) == "(pdfhost)" || words.value(1) == "(mediahost)";
        constexpr int threads = 19; // one that still ends keeps the process's files open
        // A zombie with a thread count of 2 still counts as running; with 1 it has ended.
        const bool hasEnded = words.value(2) == "Z" && words.value(threads) == "1";
        if (isOne && !hasEnded && words.value(3) == ours) hosts << process.toLongLong();
    }
    return hosts;
}
