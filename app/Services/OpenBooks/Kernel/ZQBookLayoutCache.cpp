/*
 * Keeps the pages and anchors of a laid-out book as CBOR on disk, and answers from them where an
 * element or anchor lies. A cache is never compared with its book: the file's name, size and time,
 * the page style and the format version all go into the path, so a change in one of them leads to
 * a path where nothing has been saved yet. The archive functions and pageOf and fileOf mirror each
 * other and must change together, along with formatVersion. In the lookups, a position is an index
 * into htmlLayoutCaches.
 */
#include "app/Services/OpenBooks/Kernel/ZQBookLayoutCache.h"

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"
#include "app/Services/OpenBooks/Kernel/ZQPageStyle.h"
#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"

#include <QCborArray>
#include <QCborMap>
#include <QCborValue>
#include <QCryptographicHash>
#include <QDateTime>
#include <QDir>
#include <QFileInfo>

#include <algorithm>

namespace {

constexpr int formatVersion = 24; // counts up when the engine lays books out differently

QString keyOfFile(const QString& path) {
    const QFileInfo file(path);
    const double modified = double(file.lastModified().toMSecsSinceEpoch()) / 1000;
    // The time is in seconds with six decimals: 1700000000123 ms becomes 1700000000.123000.
    return QStringLiteral("%1-%2-%3").arg(file.fileName()).arg(file.size()).arg(modified, 0, 'f', 6);
}

// Gaps and the part of a picture are written only where a page has them, which keeps the usual
// page at two numbers. The gaps lie flat in one array: 3–5 and 9–12 become 3, 5, 9, 12.
QCborMap archive(const ZQPageInfo& page) {
    QCborMap archive{{"s", page.getStartElementIndex()}, {"e", page.getEndElementIndex()}};
    QCborArray gaps;
    for (const auto& [first, last] : page.getGaps())
        gaps << first << last;
    if (!gaps.isEmpty()) archive.insert(QLatin1String("g"), gaps);
    if (const engine::PicturePart& part = page.getPictures(); !part.isWhole())
        archive.insert(QLatin1String("p"), QCborArray{double(part.above), double(part.until)});
    return archive;
}

ZQPageInfo pageOf(const QCborMap& archive) {
    engine::PageGaps gaps;
    const QCborArray ends = archive["g"].toArray();
    // Takes two numbers at a time; a single one left at the end is ignored.
    for (qsizetype i = 0; i + 1 < ends.size(); i += 2)
        gaps.emplace_back(int(ends[i].toInteger()), int(ends[i + 1].toInteger()));
    const QCborArray part = archive["p"].toArray();
    // A page without "p" yields an empty array here, whose missing values fall back to 0 and 1,
    // the whole picture.
    return {int(archive["s"].toInteger()),
            int(archive["e"].toInteger()),
            gaps,
            {float(part[0].toDouble(0)), float(part[1].toDouble(1))}};
}

QCborMap archive(const ZQHtmlLayoutCache& file) {
    QCborArray pages, anchors;
    for (const ZQPageInfo& page : file.pageInfos)
        pages.append(archive(page));
    for (const ZQAnchor& anchor : file.anchors)
        anchors.append(
            QCborMap{{"a", anchor.anchorLabel}, {"p", anchor.pageIndex}, {"e", anchor.elementIndex}});
    return {{"f", file.htmlFile},          {"s", file.startByte}, {"e", file.endByte},
            {"w", file.weightedTextCount}, {"p", pages},          {"a", anchors}};
}

ZQHtmlLayoutCache fileOf(const QCborMap& archive) {
    // A missing count becomes -1, which means unknown, and not 0, which would be a count.
    ZQHtmlLayoutCache file{archive["f"].toString(), archive["s"].toInteger(), archive["e"].toInteger(),
                           int(archive["w"].toInteger(-1))};
    for (const QCborValue page : archive["p"].toArray())
        file.pageInfos << pageOf(page.toMap());
    for (const QCborValue anchor : archive["a"].toArray())
        file.anchors << ZQAnchor{anchor["a"].toString(), int(anchor["p"].toInteger()),
                                 int(anchor["e"].toInteger())};
    return file;
}

}

QString ZQBookLayoutCache::cachesFolder() {
    // Made anew on each call, so the folder is there again for the next save after deleteAllCaches
    // has removed it.
    const QString folder = Sandbox::caches() + "/BookLayoutCaches";
    QDir().mkpath(folder);
    return folder;
}

QString ZQBookLayoutCache::cachedPathForBook(const QString& book, const ZQPageStyle& style) {
    QString name = QStringLiteral("%1-%2-%3").arg(keyOfFile(book), style.description()).arg(formatVersion);
    constexpr int longestName = 200; // bytes; the file is written under a longer one first
    // Measured in UTF-8, where a Chinese character usually takes three bytes: a title of 70 of
    // them is already too long. The hash has 64 characters, and as it covers the whole name, it
    // still changes with the style and the version.
    if (name.toUtf8().size() > longestName)
        name = QCryptographicHash::hash(name.toUtf8(), QCryptographicHash::Sha256).toHex();
    return cachesFolder() + '/' + name;
}

std::optional<ZQBookLayoutCache> ZQBookLayoutCache::load(const QString& path) {
    if (!QFileInfo::exists(path)) return {};
    QCborParserError error;
    // A file that can't be read becomes empty bytes, which the parser reports as an error, so both
    // cases end as no cache. A cache saved without any files isn't accepted either.
    const QCborArray files = QCborValue::fromCbor(Files::read(path).value_or(QByteArray()), &error).toArray();
    if (error.error != QCborError::NoError || files.isEmpty()) return {};
    ZQBookLayoutCache cache;
    for (const QCborValue file : files)
        cache.htmlLayoutCaches << fileOf(file.toMap());
    return cache;
}

bool ZQBookLayoutCache::save(const QString& path) const {
    QCborArray files;
    for (const ZQHtmlLayoutCache& file : htmlLayoutCaches)
        files.append(archive(file));
    return Files::writeAtomically(path, QCborValue(files).toCbor());
}

void ZQBookLayoutCache::deleteAllCaches() { QDir(cachesFolder()).removeRecursively(); }

int ZQBookLayoutCache::getPageCount(int position) const {
    // value() gives an empty entry for a position outside the list, hence 0 pages.
    // getPageStartIndex relies on this: no page number passes its check for such a position, so
    // its plain indexing stays in range.
    return int(htmlLayoutCaches.value(position).pageInfos.size());
}

bool ZQBookLayoutCache::getPageStartIndex(int& start, int& end, int pageNumber, int position) const {
    if (pageNumber < 0 || pageNumber >= getPageCount(position)) return false;
    const ZQPageInfo& page = htmlLayoutCaches[position].pageInfos[pageNumber];
    start = page.getStartElementIndex();
    end = page.getEndElementIndex();
    return true;
}

// Asks first for the page that holds the element. If there is none, because the element falls
// between two pages, the first page that ends at or after it is taken. With pages 0–9 and 15–20,
// element 12 gives page 1, and element 21 gives -1.
int ZQBookLayoutCache::getPageIndexByElementIndex(int elementIndex, int position, float shareAbove) const {
    if (elementIndex < 0 || position < 0 || position >= htmlLayoutCaches.size()) return -1;
    const auto& pages = htmlLayoutCaches[position].pageInfos;
    const int page = engine::findPageOf(pages, elementIndex, shareAbove);
    if (page >= 0) return page;
    const auto next = std::ranges::find_if(
        pages, [&](const ZQPageInfo& candidate) { return candidate.getEndElementIndex() >= elementIndex; });
    return next == pages.end() ? -1 : int(next - pages.begin());
}

// The first of several anchors with the same name wins. The pointer leads into this cache's own
// list, so it is good only until the list changes or the cache goes.
const ZQAnchor* ZQBookLayoutCache::findAnchor(const QString& anchor, int position) const {
    if (position < 0 || position >= htmlLayoutCaches.size()) return nullptr;
    const auto& anchors = htmlLayoutCaches[position].anchors;
    const auto found = std::ranges::find(anchors, anchor, &ZQAnchor::anchorLabel);
    return found == anchors.end() ? nullptr : &*found;
}

int ZQBookLayoutCache::getPageIndexByAnchor(const QString& anchor, int position) const {
    const ZQAnchor* const found = findAnchor(anchor, position);
    return found ? found->pageIndex : -1;
}

// An entry whose anchor isn't found goes to the beginning of its file, page 0 and element 0, so
// unlike getPageIndexByAnchor this never leaves a negative page.
void ZQBookLayoutCache::place(ZQOutline& entry, int position) const {
    const ZQAnchor* const found = findAnchor(entry.anchorLabel, position);
    entry.pageIndex = found ? std::max(0, found->pageIndex) : 0;
    entry.elementIndex = found ? found->elementIndex : 0;
}
