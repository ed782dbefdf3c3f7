/*
 * Turns the stored messages of one group into table rows, in the order the store gives them, and
 * replaces the model with them in one step.
 */
#include "app/Home/Messages/HomeMessageListBusiness.h"

#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

void HomeMessageListBusiness::load(const QString& group, const QString& cell) {
    // Capturing by reference is enough, as the other load has finished with the function when it
    // returns.
    load(group, [&](const ZQHomeMsgDBModel&) { return cell; });
}

void HomeMessageListBusiness::load(const QString& group,
                                   const std::function<QString(const ZQHomeMsgDBModel&)>& cellOf) {
    CellViewModels rows;
    for (const Ref<ZQHomeMsgDBModel>& message : HomeMsgStore::latestCustomMsgWithType(group))
        rows << ZQ50TableViewCellViewModel::modelWithNib(cellOf(*message), message);
    setModel(QVariant::fromValue(rows));
}

#include "moc_HomeMessageListBusiness.cpp"
