#pragma once

#include "engine/entry/PageInfo.h"

#include <QList>
#include <QString>

#include <optional>

class ZQOutline;
class ZQPageStyle;

using ZQPageInfo = engine::PageRange;

// A place with a name, and the page on which it begins.
struct ZQAnchor {
    QString anchorLabel;
    int pageIndex = 0;
    int elementIndex = 0;
};

// The pages of one content file or chapter.
struct ZQHtmlLayoutCache {
    QString htmlFile;
    qint64 startByte = 0;
    qint64 endByte = 0;
    int weightedTextCount = -1; // with the usual weight of pictures; -1 when it isn't known
    QList<ZQPageInfo> pageInfos;
    QList<ZQAnchor> anchors;
};

// Where the pages of a whole book begin, kept on disk for each book file and page style.
class ZQBookLayoutCache {
public:
    QList<ZQHtmlLayoutCache> htmlLayoutCaches; // one for each of the kernel's `outlines`

    static QString cachesFolder();
    static QString cachedPathForBook(const QString& book, const ZQPageStyle& style);
    // Nothing when there is no cache, or a damaged one.
    static std::optional<ZQBookLayoutCache> load(const QString& path);
    bool save(const QString& path) const;
    static void deleteAllCaches();

    // A position past the end has no pages.
    int getPageCount(int position) const;
    bool getPageStartIndex(int& start, int& end, int pageNumber, int position) const;
    // -1 when it lies past the end.
    int getPageIndexByElementIndex(int elementIndex, int position, float shareAbove = 0) const;
    int getPageIndexByAnchor(const QString& anchor, int position) const; // -1 when there is none
    void place(ZQOutline& entry, int position) const;                    // where its anchor lies

private:
    const ZQAnchor* findAnchor(const QString& anchor, int position) const;
};
