#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// Three small questions about bars. An object serves one page, which asks one of them.
class BarListBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    OBSERVED(bool, isExist, setIsExist)         // a bar has exactly the name that was searched
    OBSERVED(Error, loadError, setLoadError)    // of that search
    OBSERVED(bool, isBarMember, setIsBarMember) // stays as it is when a check fails
public:
    // The model becomes the rows of that page of a module or a tag.
    AsyncTask<> loadMoreBarListWithModuleId(qint64 moduleId, const QVariant& pageNo, int cellType);
    // The model becomes the bars of such a name, as CreateBarListModel.
    void loadBarListWithBarName(const QString& name);
    void isBarMemberWithBarId(const QString& barId);
};
