#pragma once

#include "app/Services/Search/SearchBusiness.h"
#include "app/ZQ50API/Book/StrategySearchBookModel.h"

// Finds books for a guide, ten at a time. The model becomes rows of StrategySearchBookModel.
class StrategyBookPickerBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
public:
    enum Source { Shelf, Collection, Store };

    // Without a word: all of the shelf or the collection, and nothing of the store.
    AsyncTask<> loadBooks(Source source, const QString& word, const QVariant& cursor);

private:
    AsyncTask<> startSearch(Source source, const QString& word, const QVariant& cursor);

    const Ref<SearchBusiness> search = make<SearchBusiness>();
};
