/*
 * Declares an observable list of hidden books and the call that unhides some.
 */
#pragma once

#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"

class ZQHiddenCloudBooksBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(ZQCloudBooks, hiddenBooks, setHiddenBooks)
public:
    void reloadData();
    AsyncTask<> setBooksUnHidden(const QStringList& bookIds);
};
