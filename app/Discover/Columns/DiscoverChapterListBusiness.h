#pragma once

#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

class DiscoverChapterListRequest;
class ZQ50TableViewProxy;

// The cards of a column, and which articles were opened on this phone. Its model holds the rows of the page
// that came last.
class DiscoverChapterListBusiness : public ZQBusiness {
    Q_OBJECT
    FIELD(bool, bHasMoreData)
public:
    // The cursor is the last card's sortPage; none or 0 is the first page, whose failure alone becomes the
    // error. Its cards replace those of the proxy, unless it has none.
    AsyncTask<> loadData(const QVariant& cursor, TargetSource::Kind targetSource, ZQ50TableViewProxy* proxy);

    static QVariantMap readHistory(); // by the articles' ids
    static void readWithID(const QString& digestId);
};
