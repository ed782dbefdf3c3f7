#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/core/Object.h"

// When its plan has ended, a book must be bought to be read on.
namespace EndedPlanOffer {
struct Book {
    QString id;
    QString cover;
    QString title;
    QString author;
    qint64 price = 0; // in fen
};

void show(const std::function<void()>& buy);
Ref<Object> productOf(const Book& book); // for the IapManager
AsyncTask<> reloadCloudShelf();          // after the purchase
}
