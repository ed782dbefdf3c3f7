#pragma once

#include "app/ZQ50API/Search/SearchRecords.h"

// What a found book costs, in words. What is empty is not shown.
struct SearchBookPrices {
    SearchBookPrices() = default;
    explicit SearchBookPrices(const SearchMediaPaperList& book);

    QString current;
    QString printed; // the list price of the paper book
    bool isMobileOnly = false;

    static inline const QString eBookCaption = "电子书价：";
    static QString beforePromotion(const QVariantList& promotions); // of one for a limited time
};
