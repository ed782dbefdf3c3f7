/*
 * Loads a page of books from one of three sources and turns their differing records into rows of
 * one model. startSearch picks the search call; loadBooks waits for it, checks for an error and
 * then reads the result. Error and result are both kept in the one search object, so they are
 * those of its latest search.
 */
#include "app/BookStore/Guide/StrategyBookPickerBusiness.h"

#include "app/ZQ50API/Shelf/CloudBooks.h"

namespace {
// Serves both as the width of the range asked for and as the test for a full page, so the two stay
// in step.
constexpr int booksPerPage = 10;

struct BookKeys {
    const char *id, *title, *author, *cover;
};

Ref<StrategySearchBookModel> strategyBookWith(const QVariant& found, const BookKeys& keys) {
    const auto text = [&](const char* key) { return valueAtPath(found, key).toString(); };
    const auto book = make<StrategySearchBookModel>();
    book->saleId = text("saleId");
    // hasBook in the guide compares mediaId, so a record without one borrows its saleId: an empty
    // id with saleId "77" gives "77".
    book->mediaId = text(keys.id).isEmpty() ? book->saleId : text(keys.id);
    book->title = text(keys.title);
    book->author = text(keys.author);
    book->mediaPic = text(keys.cover);
    return book;
}

// Each source has records of its own.
Ref<StrategySearchBookModel> strategyBookOf(const QVariant& found) {
    // A result may be a table row already. Its model is unwrapped and judged again, so a row and a
    // bare record end up alike.
    if (const auto row = refIn<ZQ50TableViewCellViewModel>(found)) return strategyBookOf(row->model);
    if (refIn<ZQCloudBook>(found))
        return strategyBookWith(found, {"mediaId", "title", "authorPenname", "coverPic"});
    if (refIn<StoreUpModel_Book>(found))
        return strategyBookWith(found, {"productId", "bookName", "authorName", "coverPic"});
    return strategyBookWith(found, {"mediaId", "title", "author", "mediaPic"});
}
}

AsyncTask<> StrategyBookPickerBusiness::loadBooks(Source source, const QString& word,
                                                  const QVariant& cursor) {
    const bool goesByDate = source == Collection && word.isEmpty();
    const AsyncTask<> request = startSearch(source, word, cursor).then(this, [this](Nothing) {
        // A failed search can leave its error in the search object while the task itself succeeds,
        // so it is turned into a failed task here.
        const Error failure = search->loadMoreError();
        return failure ? AsyncTask<>::withError(failure) : AsyncTask<>::withValue({});
    });
    return loadPage(cursor, request, [=, this](Nothing) {
        const QVariantList found = search->searchResult().value<QVariantList>();
        CellViewModels rows;
        for (const QVariant& each : found)
            rows << ZQ50TableViewCellViewModel::modelWithNib("StrategyBookCell", strategyBookOf(each));
        // A full page means there may be more: 10 rows ask for another page, 7 end the list. With
        // exactly 20 books the third page comes back empty and ends it.
        const bool isFull = rows.size() >= booksPerPage;
        if (!goesByDate || !isFull) return ListPart::byOffset(rows, isFull);
        // The page is full here, so last() exists. Its date becomes the cursor from which the next
        // page starts.
        return ListPart::byCursor(rows, true, valueAtPath(found.last(), "storeDateLong"));
    });
}

AsyncTask<> StrategyBookPickerBusiness::startSearch(Source source, const QString& word,
                                                    const QVariant& cursor) {
    // An empty cursor counts as 0, giving 0 to 10; a cursor of 10 gives 10 to 20. The collection
    // without a word takes the cursor as a date instead and leaves this range unused.
    const qint64 start = cursor.toLongLong(), end = start + booksPerPage;
    if (source == Store) return search->searchMoreWithString(word, start, end, SearchBusiness::Books);
    if (source == Shelf) {
        search->searchCloudWithString(word, start, end);
        return AsyncTask<>::withValue({});
    }
    return word.isEmpty() ? search->searchAllStoreWithoutKeywordsWithLastStoreDateStr(cursor.toString())
                          : search->searchStoreWithString(word, start, end);
}

#include "moc_StrategyBookPickerBusiness.cpp"
