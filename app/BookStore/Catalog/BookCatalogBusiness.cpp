/*
 * A book's table of contents becomes table rows here, from the server's answer for e-books,
 * serials and comics, or from plain text. Each way builds a heading and a list of entries and ends
 * in publish, which either replaces the model or sets an error. For serials and comics the total
 * is kept as well, and each chapter row carries what its fee depends on.
 */
#include "app/BookStore/Catalog/BookCatalogBusiness.h"

#include "app/ZQ50API/Book/BookRecords.h"

namespace {
using CatalogRow = ZQ50TableViewCellViewModel;

Ref<CatalogRow> nameAndAuthorRow(const QString& bookName, const QString& author) {
    return CatalogRow::modelWithNib("BookNameAndAuthorCell",
                                    QVariantMap{{"title", bookName}, {"author", author}});
}

CellViewModels chapterRows(const Ref<GetYCEbookCatalogRequest>& answer, bool isOwned) {
    CellViewModels rows;
    for (const Ref<YcEbookVolume>& volume : answer->volumes) {
        // A volume without a title gets no row of its own, but its chapters are still listed.
        if (!volume->title.isEmpty()) rows << CatalogRow::modelWithReuseIdentifier("NovelVolumeCell", volume);
        for (const Ref<YcEbookChapter>& chapter : volume->chapters) {
            const auto row = YcEbookChapterViewModel::viewModelWithRequest(answer, chapter);
            row->isOwned = isOwned;
            rows << CatalogRow::modelWithReuseIdentifier("NovelChapterCell", row);
        }
    }
    return rows;
}

// The server writes a line break as the four characters of its escape.
QStringList linesOf(const QString& text) {
    // Splitting an empty text would give one empty line, and so a row without a title. No lines at
    // all lead to the empty-result error instead.
    if (text.isEmpty()) return {};
    // The raw string matches the written backslashes and letters, not a real line break.
    const QStringList lines = text.split(R"(\r\n)");
    // A single piece means that the escape didn't occur, and only then do slashes separate
    // entries. "A/B" gives two lines, but in a text with the escape "A/B" stays one.
    return lines.size() > 1 ? lines : text.split('/');
}
}

AsyncTask<> BookCatalogBusiness::loadCatalogWithBookID(const QString& bookID, qint64 bookType,
                                                       const QString& bookName, const QString& author,
                                                       NSRange range) {
    // The book's ID serves as the media ID in both requests. Only serials and comics use the
    // range; a published e-book is asked for whole.
    if (MediaType::isReadByChapter(bookType)) return getYCEbookCatalogWithMediaID(bookID, range);
    if (bookType == MediaType::EBook) return getPubEbookCatalogWithMediaID(bookID, bookName, author);
    return AsyncTask<>::cancelled();
}

AsyncTask<> BookCatalogBusiness::getPubEbookCatalogWithMediaID(const QString& mediaID,
                                                               const QString& bookName,
                                                               const QString& author) {
    return askForContent(ZQ50API::getPubEbookCatalogWithMediaID(mediaID))
        .then(this, [=, this](const Ref<GetPubEbookCatalogRequest>& answer) {
            CellViewModels rows;
            for (const Ref<PubEbookCatalog>& entry : answer->catalogs)
                rows << CatalogRow::modelWithReuseIdentifier("EBookChapterCell", entry);
            return publish(nameAndAuthorRow(bookName, author), rows);
        });
}

AsyncTask<> BookCatalogBusiness::getYCEbookCatalogWithMediaID(const QString& mediaID, NSRange range) {
    return askForContent(ZQ50API::getYCEbookCatalogWithMediaID(mediaID, range))
        .then(this, [this](const Ref<GetYCEbookCatalogRequest>& answer) {
            total = answer->total;
            // The heading row has the answer itself as its model, so the text is stored there. The
            // unit comes from the bookMediaType field, which must be set before loading: 120 reads
            // "120话" for a comic and "120章" otherwise.
            answer->totalString = QString(bookMediaType == MediaType::Comic ? "%1话" : "%1章").arg(total);
            return publish(CatalogRow::modelWithReuseIdentifier("NovelTotalCountCell", answer),
                           chapterRows(answer, isOwned));
        });
}

AsyncTask<> BookCatalogBusiness::getPbookCatalog(const QString& text, const QString& bookName,
                                                 const QString& author) {
    CellViewModels rows;
    // Trimming comes first, so a text of nothing but white space counts as empty.
    for (const QString& line : linesOf(text.trimmed()))
        rows << CatalogRow::modelWithReuseIdentifier("CatalogItemCell", QVariantMap{{"title", line}});
    return publish(nameAndAuthorRow(bookName, author), rows);
}

AsyncTask<> BookCatalogBusiness::publish(const Ref<CatalogRow>& heading, const CellViewModels& entries) {
    // Only the entries are counted, for the heading is there even when a book has no contents. An
    // empty result leaves the old model in place, and the task still completes with a value, so
    // what is chained to it runs.
    if (entries.isEmpty())
        setError({"zqapi", emptyResult, emptyMessage});
    else
        setModel(QVariant::fromValue(CellViewModels{heading} + entries));
    return AsyncTask<>::withValue({});
}

Ref<YcEbookChapterViewModel>
YcEbookChapterViewModel::viewModelWithRequest(const Ref<GetYCEbookCatalogRequest>& request,
                                              const Ref<YcEbookChapter>& chapter) {
    // fee() reads both the request and the chapter without a null check, so both must be set.
    // isOwned is left to the caller.
    const auto viewModel = make<YcEbookChapterViewModel>();
    viewModel->request = request;
    viewModel->chapter = chapter;
    return viewModel;
}

#include "moc_BookCatalogBusiness.cpp"
