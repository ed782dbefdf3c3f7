#pragma once

#include "app/ZQ50API/Book/BookRecords.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The books of an AlsoViewCell. It asks for them at once, and again
// when the network returns.
class AlsoViewCellDataSource : public ZQBusiness {
    Q_OBJECT
    OBSERVED(QList<Ref<AlsoViewBookModel>>, bookModels, setBookModels)
    FIELD(bool, bShowAuthor)
    FIELD(QString, title)
public:
    AsyncTask<> loading; // of the books

    // What the readers of a book looked at too; without one, what the user may like.
    static Ref<AlsoViewCellDataSource> initWithMediaID(const QString& mediaID = {});

    void openBookAtIndex(int index) const;
};
