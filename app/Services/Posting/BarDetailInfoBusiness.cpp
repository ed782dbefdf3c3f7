/*
 * Fetches a bar's details and publishes them as a table model of one row, or else records the
 * error and its code.
 */
#include "app/Services/Posting/BarDetailInfoBusiness.h"

#include "app/ZQ50API/Bar/BarActions.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "platform/core/Log.h"

AsyncTask<Ref<BarDetailInfoModel>> BarDetailInfoBusiness::loadDataWithBarId(const QString& barId,
                                                                            const QString& objectId) {
    return ask(ZQ50API::fetchBookBarDetailInfoWithID(barId, objectId), "bar")
        .then(this,
              [this](const Ref<BarDetailInfoStatusModel>& answer) {
                  const auto row = make<ZQ50TableViewCellViewModel>();
                  row->model = QVariant::fromValue(answer->barDetailInfo);
                  // Set even when the answer holds no bar; the row's model is then a null
                  // reference.
                  setModel(QVariant::fromValue(CellViewModels{row}));
                  return answer->barDetailInfo;
              })
        .continueWithError(this, [this](const auto& request) {
            // A request that ends without an error, such as a cancelled one, leaves the last error
            // and code in place.
            if (!request.error()) return;
            LogDebug("加载吧简介错误-- > error:%1", request.error());
            setLoadError(request.takeError());
            setErrorCode(request.error().code);
        });
}

#include "moc_BarDetailInfoBusiness.cpp"
