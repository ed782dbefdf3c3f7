/*
 * Wraps a bar without copying it, so fans() follows changes to the bar.
 */
#include "app/ZQ50API/Bar/BarRecords.h"

Ref<BarDetailModel> BarDetailModel::modelWithModel(const Ref<BarDetailInfoModel>& model) {
    const auto detail = make<BarDetailModel>();
    detail->model = model;
    return detail;
}

#include "moc_BarRecords.cpp"
