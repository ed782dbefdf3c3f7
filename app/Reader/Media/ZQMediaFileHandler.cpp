/*
 * Turns a medium's source into something the player can open. A web source is checked and handed
 * back. A source inside the book is copied on a background queue to a path derived from the book
 * id and the source, and a copy that exists is used again.
 */
#include "app/Reader/Media/ZQMediaFileHandler.h"

#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/OpenBooks/Kernel/ZQEpubKernel.h"
#include "platform/core/Queue.h"
#include "platform/services/media/MediaSource.h"

#include <QCryptographicHash>
#include <QDir>

namespace {
// As a part of a path, these two names would mean a folder itself or the one above it, not an
// entry inside it.
QString harmlessName(const QString& name) { return name == "." || name == ".." ? "_" : name; }

void copyOutOfBook(ZQEpubKernel& kernel, const QString& source, const QString& target) {
    // The copy is written beside the target and renamed when complete. A file at the target path
    // is therefore not a half-written one, which the check for an existing copy relies on.
    const QString aside = target + ".part";
    if (!kernel.saveFile(source, aside) || !QFile::rename(aside, target)) QFile::remove(aside);
}
}

QString ZQMediaFileHandler::cachesFolderForBook(const QString& bookId, const QString& mediaFolder) {
    const QString folder = QDir::cleanPath(ZQBookFileManager::mediaFolderOfBook(bookId) + '/' +
                                           harmlessName(mediaFolder.section('/', -1)));
    QDir().mkpath(folder);
    return folder;
}

// The inner folder stands for the whole source, so that files of one name stay apart.
QString ZQMediaFileHandler::cacheFilePathForFile(const QString& source, const QString& bookId) {
    // For "text/audio/a.mp3" the path ends in audio, then the first 16 hex digits of the hash,
    // then a.mp3. The same source gives the same path each time, which is how an earlier copy is
    // found.
    const QString digest = QCryptographicHash::hash(source.toUtf8(), QCryptographicHash::Sha256).toHex();
    const QString folder = cachesFolderForBook(bookId, source.section('/', -2, -2)) + '/' + digest.first(16);
    QDir().mkpath(folder);
    return folder + '/' + harmlessName(source.section('/', -1));
}

void ZQMediaFileHandler::handleMediaFileAsynchronously(
    const QString& source, bool httpUrl, const QString& bookId, ZQEpubKernel* kernel, const Context& owner,
    const std::function<void(const QString&)>& completion) {
    if (httpUrl) {
        // A source that is no web address reaches the completion as an empty path.
        const QString address = MediaSource::isWebAddress(source) ? source : QString();
        return mainQueue(owner, [=] { completion(address); });
    }
    static auto* copying = new Queue("com.velmora.mediaCopy");
    // The queue may run this after the caller has let go of the kernel, so the Ref keeps it alive
    // until the copy is done.
    copying->async([=, kernel = Ref<ZQEpubKernel>(kernel)] {
        const QString target = cacheFilePathForFile(source, bookId);
        if (kernel && !QFile::exists(target)) copyOutOfBook(*kernel, source, target);
        mainQueue(owner, [=] { completion(target); });
    });
}
