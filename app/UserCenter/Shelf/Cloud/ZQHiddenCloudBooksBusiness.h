/*
 * Declares an observed list of hidden cloud books, with reloading and unhiding by book id.
 */
#pragma once

#include "app/UserCenter/Shelf/Cloud/ZQCloudBooksManager.h"

class ZQHiddenCloudBooksBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(ZQCloudBooks, hiddenBooks, setHiddenBooks)
public:
    void reloadData();
    AsyncTask<> setBooksUnHidden(const QStringList& bookIds);
};
