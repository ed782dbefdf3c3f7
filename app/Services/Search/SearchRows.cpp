/*
 * Turns search records into table rows and joins the user's two shelves into one list. The short
 * form of that list is cut from the full one, so both keep the same order. The remaining helpers
 * prepare paper records and find the section that a further page goes on with.
 */
#include "app/Services/Search/SearchRows.h"

#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Library/ZQShelfInterface.h"

CellViewModels SearchRows::articles(const QList<Ref<SearchDigestList>>& records, const QString& section,
                                    double height) {
    CellViewModels made;
    for (const Ref<SearchDigestList>& article : records) {
        const QString picture = article->digestPic.toString();
        // The text "null" counts as no picture, like an empty one.
        const bool hasPicture = !picture.isEmpty() && picture != "null";
        made << row(hasPicture ? "SearchArticleWithImageCell" : "SearchArticleWithNoImageCell", article,
                    height, section);
    }
    return made;
}

CellViewModels SearchRows::ownBooks(const QString& keyword, double height) {
    const ZQShelfInterface::Books local = ZQShelfInterface::searchWithKeyword(keyword);
    ZQCloudBooks cloud = ZQCloudBooksManager::searchWithKeyword(keyword);
    // A book on both shelves is shown once, as the local record; the cloud's mediaId is matched
    // with the shelf's bookId.
    cloud.removeIf([&](const Ref<ZQCloudBook>& book) {
        return std::ranges::any_of(local, [&](const auto& here) { return here->bookId == book->mediaId; });
    });
    return books(local, ownSection, height) + books(cloud, ownSection, height);
}

CellViewModels SearchRows::firstOwnBooks(const QString& keyword, double height) {
    const CellViewModels all = ownBooks(keyword, height);
    // Three books are shown as they are; four become three and the row for more.
    if (all.size() <= preview) return all;
    return all.first(preview) << more<SearchMediaPaperList>(ownSection);
}

void SearchRows::markAsPaper(const QList<Ref<SearchMediaPaperList>>& records) {
    for (const Ref<SearchMediaPaperList>& book : records)
        book->medType = QString::number(MediaType::Paper);
}

QString SearchRows::lastSection(const QVariant& published, const QString& otherwise) {
    // Anything but a list of rows converts to an empty one, and so gives `otherwise`.
    const auto page = published.value<CellViewModels>();
    return page.isEmpty() ? otherwise : page.last()->sectionIdentifier;
}
