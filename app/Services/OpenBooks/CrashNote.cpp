/*
 * Keeps a file on the disk for each book being read, named by a hash. The constructor creates it
 * and the destructor removes it, while a count per name lets several notes of one book share it:
 * the first creates, the last removes. readThoseOfLastRun gathers the names still there into
 * ofLastRun, which isLeftFor and forget then ask. The mutex is held while note files are made or
 * removed, so that counts and disk agree.
 */
#include "app/Services/OpenBooks/CrashNote.h"

#include "platform/core/NotificationCenter.h"
#include "platform/core/Sandbox.h"
#include "platform/ui/UIApplication.h"

#include <QCryptographicHash>
#include <QDir>
#include <QFileInfo>
#include <QHash>
#include <QSet>

#include <mutex>

namespace {
struct CrashNotes {
    std::mutex mutex; // guards the others
    QSet<QString> ofLastRun;
    QHash<QString, int> ofThisRun;
    bool isEnding = false;
};

CrashNotes& crashNotes() {
    static auto* notes = new CrashNotes; // threads that read may outlive the program's last line
    return *notes;
}

QString noteFile(const QString& name) { return Sandbox::library() + "/CrashNotes/" + name; }

// Another book that takes the name has another size.
QString noteName(const QString& book) {
    // The folder doesn't count, so a book that moves keeps its name here.
    const QFileInfo file(book);
    const QString size = file.isFile() ? QString::number(file.size()) : "";
    return QCryptographicHash::hash((file.fileName() + '\n' + size).toUtf8(), QCryptographicHash::Sha1)
        .toHex();
}

// Who ends the application in good order may do so while a book is read.
void dropAllNotes() {
    CrashNotes& notes = crashNotes();
    std::lock_guard lock(notes.mutex);
    // Notes made from now on write no file, as nobody might remove it.
    notes.isEnding = true;
    for (const QString& name : notes.ofThisRun.keys())
        QFile::remove(noteFile(name));
}
}

CrashNote::CrashNote(const QString& book) : name(noteName(book)) {
    CrashNotes& notes = crashNotes();
    std::lock_guard lock(notes.mutex);
    // The count rises even at the end, because the destructor lowers it in any case.
    if (notes.ofThisRun[name]++ > 0 || notes.isEnding) return;
    QFile file(noteFile(name));
    // The first attempt fails while the folder is missing.
    if (!file.open(QFile::WriteOnly) && QDir().mkpath(QFileInfo(file).path())) file.open(QFile::WriteOnly);
}

CrashNote::~CrashNote() {
    CrashNotes& notes = crashNotes();
    std::lock_guard lock(notes.mutex);
    if (--notes.ofThisRun[name] > 0) return;
    notes.ofThisRun.remove(name);
    QFile::remove(noteFile(name));
}

// Must come before the first note of this run, whose file would otherwise be listed too.
void CrashNote::readThoseOfLastRun() {
    CrashNotes& notes = crashNotes();
    const QStringList names = QDir(noteFile("")).entryList(QDir::Files);
    {
        std::lock_guard lock(notes.mutex);
        notes.ofLastRun = QSet<QString>(names.begin(), names.end());
        notes.isEnding = false;
    }
    NotificationCenter::shared().addObserver(&UIApplication::sharedApplication(),
                                             UIApplicationWillTerminateNotification,
                                             [](auto&) { dropAllNotes(); });
}

bool CrashNote::isLeftFor(const QString& book) {
    CrashNotes& notes = crashNotes();
    std::lock_guard lock(notes.mutex);
    return !notes.ofLastRun.isEmpty() && notes.ofLastRun.contains(noteName(book));
}

void CrashNote::forget(const QString& book) {
    CrashNotes& notes = crashNotes();
    std::lock_guard lock(notes.mutex);
    const QString name = noteName(book);
    // A running note of the same book still needs the file.
    if (notes.ofLastRun.remove(name) && !notes.ofThisRun.contains(name)) QFile::remove(noteFile(name));
}
