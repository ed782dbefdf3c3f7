#pragma once

#include "app/ZQ50API/Bar/BarActions.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The seller's pictures for bars, creating a bar and changing its picture. It tells the user itself why one
// of the latter two has failed.
class BarEasyBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(QStringList, defaultImageArray, setDefaultImageArray)
    OBSERVED(QString, barIdNum, setBarIdNum) // of the bar that was just created
    OBSERVED(bool, isChangeBgImageSucess, setIsChangeBgImageSucess)
public:
    AsyncTask<> loadDefaultImageWhenCreateBar();            // a failure becomes the error
    AsyncTask<> createBarRequest(const CreateBarInfo& bar); // cancelled when it has failed
};
