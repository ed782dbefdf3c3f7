#pragma once

#include "app/ZQ50API/Bar/BarRecords.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// Asks for a bar by its id or by its book. The model becomes one row that holds it.
class BarDetailInfoBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(Error, loadError, setLoadError) // of the last request that failed
    OBSERVED(int, errorCode, setErrorCode)   // its code, set after it
public:
    // The bar is null when the answer has none.
    AsyncTask<Ref<BarDetailInfoModel>> loadDataWithBarId(const QString& barId, const QString& objectId);
};
