/*
 * Brings a book file into the import folder of its type and gives an EPUB a cover picture beside
 * it. The path or file address is decoded, the type chosen by name, a foreign file copied into the
 * sandbox first, and the result renamed to a free name. Covers are drawn in the background after
 * the move, and the shelf is refreshed through one shared paced notification.
 */
#include "app/Services/Library/Import/BookImport.h"

#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQBSImageNameManager.h"
#include "app/Services/OpenBooks/Kernel/ZQEpubKernel.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "app/ZQFramework/Store/ZQSandboxHelper.h"
#include "platform/core/Files.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/PacedWork.h"
#include "platform/core/Queue.h"
#include "platform/core/Sandbox.h"
#include "platform/ui/UIImage.h"

#include <QDir>
#include <QFileInfo>
#include <QImageReader>
#include <QStringDecoder>
#include <QUuid>

namespace {
const QSizeF coverSize(168, 240); // in points
const QString defaultCoverMark = "DefaultCover";

// From "/folder/a book.txt" or "file://localhost/folder/a%20book.txt"; empty when it is neither.
QString localPath(QString address) {
    // A plain path is not decoded, so a "%20" in it stays part of the name.
    if (!address.startsWith("file://")) return address;
    address.remove(0, 7);
    if (address.startsWith("localhost")) address.remove(0, 9);
    QStringDecoder decoder(QStringDecoder::Utf8);
    const QString path = decoder(QByteArray::fromPercentEncoding(address.toUtf8()));
    // Bytes that aren't UTF-8 would name some other file, so they give no path at all.
    return decoder.hasError() ? QString() : path;
}

QString importFolder(ZQSandboxHelper::ImportedBookType type) {
    switch (type) {
    case ZQSandboxHelper::Txt:
        return ZQSandbox::importedTxtBooksDirectory();
    case ZQSandboxHelper::Pdf:
        return ZQSandbox::importedPDFBooksDirectory();
    case ZQSandboxHelper::Epub:
        return ZQSandbox::importedEpubBooksDirectory();
    default:
        return "";
    }
}

// A file of ours that may be moved: the book itself, or a copy when it belongs to somebody else.
QString ownFile(const QString& path) {
    // The slash at the end keeps "/home2" from counting as inside "/home".
    if (QDir::cleanPath(QFileInfo(path).absoluteFilePath()).startsWith(Sandbox::home() + '/')) return path;
    const qint64 room = Files::freeDiskSpace(Sandbox::home()); // others write meanwhile
    // A negative answer doesn't prevent the copy; only a known shortage does.
    if (room >= 0 && room < QFileInfo(path).size()) return "";
    // A random name, so that imports running at once don't meet in the temporary folder.
    const QString copy = Sandbox::temporary() + '/' + QUuid::createUuid().toString(QUuid::WithoutBraces);
    if (QFile::copy(path, copy)) return copy;
    QFile::remove(copy);
    return "";
}

// Somebody else may take the same name at the same time; then it is the next one.
QString moveToFreeName(const QString& file, const QString& folder, const QString& base,
                       const QString& extension) {
    for (int number = 0;; ++number) {
        // Tries "book.txt", then "book-1.txt", "book-2.txt" and so on.
        const QString suffix = number ? '-' + QString::number(number) : "";
        const QString target = folder + '/' + base + suffix + '.' + extension;
        if (QFileInfo::exists(target)) continue;
        if (QFile::rename(file, target)) return target;
        // The rename failed though the name is still free, so no rival took it. Trying on would
        // never end.
        if (!QFileInfo::exists(target)) return "";
    }
}

}

void ZQSandboxHelper::announceImport() {
    static PacedWork refresh(nullptr, [] { NotificationCenter::shared().post(BookShelfRefresh); });
    refresh.ask();
}

QString ZQSandboxHelper::nameToKeep(const QString& fileName) {
    constexpr qsizetype mostBytes = 220; // of the file system's 255
    QString name = fileName;
    for (QChar& c : name)
        if (c.category() == QChar::Other_Control) c = ' ';
    const qsizetype dot = name.lastIndexOf('.');
    const QString extension = dot < 0 ? "" : name.mid(dot);
    // A character takes at least one byte, so this first cut loses nothing that could have stayed
    // and keeps the loop below short for huge names.
    QString base = name.chopped(extension.size()).left(mostBytes);
    // The extension is never shortened, since the type depends on it. 100 characters of three
    // bytes with ".epub" make 305 bytes; the base shrinks to 71 characters, which gives 213 + 5 =
    // 218.
    while (!base.isEmpty() && (base + extension).toUtf8().size() > mostBytes)
        base.chop(base.back().isLowSurrogate() ? 2 : 1);
    return base + extension;
}

// Off the main thread: anybody may have made the book.
void ZQSandboxHelper::writeCoverOfEpub(const QString& book) {
    QImage standard =
        UIImage::imageNamed(ZQBSImageNameManager::bookShelfImportedEpubCoverDefaultImageName).pixels();
    // epubHasOwnCover looks for this mark to tell the default picture from a real cover.
    standard.setText(defaultCoverMark, "yes");
    Queue::background().async([book, standard] {
        const QImage own = ZQEpubKernel::coverOfBook(book, coverSize * UIImage::screenScale);
        const QString picture = ZQSandboxHelper::coverPathOfEpub(book);
        Files::writeAtomically(picture, UIImage(own.isNull() ? standard : own).pngData());
        // Checked after writing, because a book deleted during the write would leave its picture
        // behind.
        if (!QFileInfo::exists(book)) QFile::remove(picture); // it has been deleted meanwhile
        mainQueue(nullptr, announceImport);
    });
}

QString ZQSandboxHelper::coverPathOfEpub(const QString& book) { return book + ".png"; }

bool ZQSandboxHelper::epubHasOwnCover(const QString& book) {
    QImageReader cover(coverPathOfEpub(book));
    return cover.canRead() && cover.text(defaultCoverMark).isEmpty();
}

QString ZQSandboxHelper::moveImportFileToDestinationPath(const QString& pathOrFileAddress) {
    const QString source = localPath(pathOrFileAddress);
    const ImportedBookType type = importedBookTypeWithBookName(source);
    const QString folder = importFolder(type);
    if (folder.isEmpty() || !QFileInfo::exists(source)) return "";
    const QString file = ownFile(source);
    if (file.isEmpty()) return "";
    const QFileInfo name(nameToKeep(QFileInfo(source).fileName()));
    // "A.b.EPUB" becomes base "A.b" and extension "epub".
    const QString book = moveToFreeName(file, folder, name.completeBaseName(), name.suffix().toLower());
    // Only our temporary copy is cleared away; the user's own file stays when the move fails.
    if (book.isEmpty() && file != source) QFile::remove(file);
    // The caller may be on any thread, while the cover work starts on the main one.
    if (!book.isEmpty() && type == Epub) mainQueueNow(nullptr, [book] { writeCoverOfEpub(book); });
    return book;
}
