/*
 * Finds a picture for an address in memory, then on disk, then on the web, and gives one result to
 * those who asked meanwhile. load notes the asker in wanted and starts the look at the disk; what
 * the disk lacks goes to waiting, from which fetchNext starts transfers while places are free. An
 * address leaves wanted through found, through failed, or when its askers have given up. The
 * tables and the count have no lock and belong to the main thread: blocks on the disk queue return
 * through mainQueue with a weak pointer, so a result for a deleted cache is dropped.
 */
#include "platform/core/network/ImageCache.h"

#include "platform/core/Files.h"
#include "platform/core/PictureReader.h"
#include "platform/core/Sandbox.h"
#include "platform/core/network/HTTPTransfer.h"

#include <QBuffer>
#include <QCryptographicHash>
#include <QDateTime>
#include <QDir>
#include <QFileInfo>
#include <QSet>
#include <QUrl>

#include <cmath>

namespace {
constexpr int memoryLimit = 64 << 10;           // kilobytes of pixels
constexpr qint64 diskLimit = qint64(256) << 20; // bytes
constexpr int fetchesAtOnce = 6;
constexpr double patience = 10;    // seconds; whoever sends a picture without an end then holds up no others
constexpr double headTimeout = 20; // seconds; a head without an end keeps a core busy until then
constexpr int longestSide = 8192;  // pixels; a picture that claims more is no picture for a phone
constexpr double mostPixels = 2e6; // two screens; a row may show ten

QImage decoded(const QByteArray& data) {
    QBuffer buffer;
    buffer.setData(data);
    PictureReader reader(&buffer);
    const QSize size = reader.size();
    if (size.width() > longestSide || size.height() > longestSide) return {};
    // A picture of 4000 by 3000 has 12 million pixels, so part is the root of 1/6, about 0.41, and
    // it is read at about 1633 by 1225. The max keeps an empty size from dividing by zero; part is
    // then above 1 and nothing is scaled.
    const double part = std::sqrt(mostPixels / std::max(1.0, double(size.width()) * size.height()));
    if (part < 1) reader.fitInto(size * part);
    return reader.read();
}

// The file that a file address names, if it is one of the application's own: addresses also come from
// servers.
QString ownFile(const QString& address) {
    // cleanPath resolves .. before the comparison, and the slash after the home folder keeps out a
    // neighbour whose name merely starts alike. Anything else becomes an empty path, which
    // readFile reports as no picture.
    const QString path = QDir::cleanPath(QUrl(address).toLocalFile());
    return path.startsWith(QDir::cleanPath(Sandbox::home()) + '/') ? path : QString();
}

// Forgets the pictures that were not wanted for the longest time.
void keepWithin(const QString& folder, qint64 limit) {
    qint64 size = 0;
    // QDir::Time puts the newest first, so the sum grows towards the oldest. With a limit of 256
    // MB and files of 200, 100 and 10 MB, the second brings the sum to 300 and goes, and so does
    // the third, since removed files stay in the sum.
    for (const QFileInfo& file : QDir(folder).entryInfoList(QDir::Files, QDir::Time)) {
        size += file.size();
        if (size > limit) QFile::remove(file.filePath());
    }
}
}

struct ImageCache::Impl : std::enable_shared_from_this<Impl> {
    struct Wanted {
        QList<AsyncTask<Picture>> askers;
        int priority = 0;

        bool isGivenUp() const {
            return std::all_of(askers.begin(), askers.end(),
                               [](const auto& task) { return task.isCompleted(); });
        }
    };

    explicit Impl(const QString& folder) : folder(folder) {}

    QString fileFor(const QString& address) const {
        // The hash gives an address a name of 64 hexadecimal digits, whatever its length and
        // characters.
        return folder + '/' + QCryptographicHash::hash(address.toUtf8(), QCryptographicHash::Sha256).toHex();
    }

    void readFile(const QString& address);
    void lookOnDisk(const QString& address);
    void fetchNext();
    void fetch(const QString& address);
    void fetched(const QString& address, const AsyncTask<HTTPResponse>& answer);
    void keep(const QString& address, const QByteArray& data);
    void found(const QString& address, const Picture& picture);
    void failed(const QString& address, const Error& error);

    const QString folder;
    QCache<QString, Picture> memory{memoryLimit};
    QHash<QString, Wanted> wanted;
    QStringList waiting; // for their fetch, the oldest first
    QSet<QString> withoutPicture;
    QHash<QString, qsizetype> cutOff; // how much has come
    int fetching = 0;
    Queue disk{"pictures"}; // ends first
};

// A file is kept in memory only.
void ImageCache::Impl::readFile(const QString& address) {
    disk.async([weak = weak_from_this(), address, file = ownFile(address)] {
        Picture picture;
        if (QFileInfo(file).isFile()) picture.data = Files::read(file).value_or(QByteArray());
        picture.image = decoded(picture.data);
        mainQueue(nullptr, [weak, address, picture] {
            const auto self = weak.lock();
            if (!self) return;
            if (!picture.image.isNull()) return self->found(address, picture);
            self->failed(address, {"ImageCache", 1, "图片无法显示", "the file is no picture"});
        });
    });
}

void ImageCache::Impl::lookOnDisk(const QString& address) {
    disk.async([weak = weak_from_this(), address, file = fileFor(address)] {
        Picture picture;
        if (QFileInfo::exists(file)) picture.data = Files::read(file).value_or(QByteArray());
        picture.image = decoded(picture.data);
        QFile used(file);
        // The new time marks the picture as lately wanted, which keepWithin goes by. Only a
        // decoded picture gets that far, because opening with ReadWrite would create a missing
        // file.
        if (!picture.image.isNull() && used.open(QIODevice::ReadWrite))
            used.setFileTime(QDateTime::currentDateTime(), QFileDevice::FileModificationTime);
        mainQueue(nullptr, [weak, address, picture] {
            const auto self = weak.lock();
            if (!self) return;
            if (!picture.image.isNull()) return self->found(address, picture);
            // A file that is there but can't be decoded comes here too; a successful fetch
            // overwrites it.
            self->waiting << address;
            self->fetchNext();
        });
    });
}

void ImageCache::Impl::fetchNext() {
    while (fetching < fetchesAtOnce && !waiting.isEmpty()) {
        // max_element returns the first of equals, so with priorities 0, 1, 1 the second address
        // goes. Priorities are read now, so a later load can still move a waiting address forward.
        const auto next =
            std::max_element(waiting.begin(), waiting.end(), [this](const auto& a, const auto& b) {
                return wanted[a].priority < wanted[b].priority;
            });
        const QString address = *next;
        waiting.erase(next);
        if (wanted[address].isGivenUp())
            wanted.remove(address);
        else
            fetch(address);
    }
}

void ImageCache::Impl::fetch(const QString& address) {
    ++fetching;
    // Gives the place back once, whether the timer or the end of the transfer comes first: the
    // copies share hasPlace, and the second call finds it false. After the timer the transfer runs
    // on uncounted, so more than six can be under way.
    const auto giveWay = [weak = weak_from_this(), hasPlace = std::make_shared<bool>(true)] {
        const auto self = weak.lock();
        if (!self || !std::exchange(*hasPlace, false)) return;
        --self->fetching;
        self->fetchNext();
    };
    Subscription limit = mainQueueAfter(patience, nullptr, giveWay);
    HTTPRequest request = HTTPRequest::get(address);
    request.headTimeout = headTimeout;
    const auto transfer = HTTPTransfer::start(request);
    transfer->task().continueWith(nullptr, [weak = weak_from_this(), address, giveWay,
                                            limit](const AsyncTask<HTTPResponse>& answer) mutable {
        limit.cancel();
        if (const auto self = weak.lock()) self->fetched(address, answer);
        giveWay();
    });
}

void ImageCache::Impl::fetched(const QString& address, const AsyncTask<HTTPResponse>& answer) {
    const Error error = answer.error();
    // A 404 is remembered as having no picture; a 503 or a lost connection is not.
    const bool isRefused = error.code >= 400 && error.code < 500;
    if (isRefused || error.code == URLError::BadAddress) withoutPicture << address;
    if (error) return failed(address, error);
    disk.async([weak = weak_from_this(), address, data = answer.result().body] {
        const Picture picture{decoded(data), data};
        mainQueue(nullptr, [weak, address, picture, isCutOff = PictureReader::isCutOff(data)] {
            const auto self = weak.lock();
            if (!self) return;
            // One that comes so twice is all there is.
            if (isCutOff && std::exchange(self->cutOff[address], picture.data.size()) != picture.data.size())
                return self->failed(address, URLError::make(URLError::ConnectionLost, "its end is missing"));
            if (!picture.image.isNull()) {
                self->keep(address, picture.data);
                return self->found(address, picture);
            }
            self->withoutPicture << address;
            self->failed(address, {"ImageCache", 1, "图片无法显示", "the answer is no picture"});
        });
    });
}

void ImageCache::Impl::keep(const QString& address, const QByteArray& data) {
    disk.async([file = fileFor(address), data] { Files::writeAtomically(file, data); });
}

void ImageCache::Impl::found(const QString& address, const Picture& picture) {
    // In kilobytes, as memoryLimit is: 4,000,000 bytes of pixels and 96,000 of data make 4000, and
    // the 1 keeps a tiny picture from costing nothing. About 16 such pictures fit.
    const int size = int(picture.image.sizeInBytes() + picture.data.size()) >> 10;
    // The cache deletes its copy at once if that costs more than the limit, so the askers get
    // theirs from the parameter.
    memory.insert(address, new Picture(picture), size + 1);
    withoutPicture.remove(address);
    for (auto task : wanted.take(address).askers)
        task.complete(picture);
}

void ImageCache::Impl::failed(const QString& address, const Error& error) {
    for (auto task : wanted.take(address).askers)
        task.fail(error);
}

ImageCache& ImageCache::shared() {
    static auto* cache = new ImageCache(Sandbox::caches() + "/images");
    return *cache;
}

ImageCache::ImageCache(const QString& folder) : impl(std::make_shared<Impl>(folder)) {
    // Trimmed once for each cache object; in between the folder may grow beyond the limit.
    impl->disk.async([folder] { keepWithin(folder, diskLimit); });
}

ImageCache::~ImageCache() = default;

AsyncTask<ImageCache::Picture> ImageCache::load(const QString& address, Options options) {
    if (const Picture* picture = impl->memory.object(address)) return AsyncTask<Picture>::withValue(*picture);
    if (impl->withoutPicture.contains(address) && !options.testFlag(RetryFailed))
        return AsyncTask<Picture>::withError(
            {"ImageCache", 2, "图片无法显示", "there was no picture before"});

    AsyncTask<Picture> task;
    const bool isNew = !impl->wanted.contains(address);
    Impl::Wanted& wanted = impl->wanted[address];
    // High gives 1, low -1, neither or both 0. A first asker sets the value, since a maximum with
    // the default 0 would lose the -1; later ones can only raise it.
    const int priority = options.testFlag(HighPriority) - options.testFlag(LowPriority);
    wanted.priority = isNew ? priority : std::max(wanted.priority, priority);
    wanted.askers << task;
    if (isNew) address.startsWith("file:") ? impl->readFile(address) : impl->lookOnDisk(address);
    return task;
}

QImage ImageCache::imageInMemory(const QString& address) const {
    const Picture* picture = impl->memory.object(address);
    return picture ? picture->image : QImage();
}

// Neither fills the memory nor renews the file's time, so a look here doesn't keep the picture
// from being trimmed.
AsyncTask<QImage> ImageCache::imageOnDisk(const QString& address) {
    const auto read = [file = impl->fileFor(address)] {
        return QFileInfo::exists(file) ? decoded(Files::read(file).value_or(QByteArray())) : QImage();
    };
    return AsyncTask<QImage>::on(impl->disk, read).onMainThread();
}

void ImageCache::store(const QByteArray& data, const QString& address) {
    // The old picture must leave the memory, or load would go on answering with it. The new data
    // is not decoded until something reads it from the disk.
    impl->memory.remove(address);
    impl->keep(address, data);
}

void ImageCache::remove(const QString& address) {
    impl->memory.remove(address);
    impl->disk.async([file = impl->fileFor(address)] { QFile::remove(file); });
}

void ImageCache::clearMemory() { impl->memory.clear(); }

AsyncTask<> ImageCache::clearDisk() {
    return AsyncTask<>::on(impl->disk, [folder = impl->folder] { QDir(folder).removeRecursively(); })
        .onMainThread();
}

AsyncTask<qint64> ImageCache::diskSize() {
    return AsyncTask<qint64>::on(impl->disk,
                                 [folder = impl->folder] {
                                     qint64 size = 0;
                                     for (const QFileInfo& file : QDir(folder).entryInfoList(QDir::Files))
                                         size += file.size();
                                     return size;
                                 })
        .onMainThread();
}
