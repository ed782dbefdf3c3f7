#pragma once

#include "app/ZQ50API/Book/Stock.h"

// How a paper book comes to the user's region, and how many copies are wanted.
class StockViewModel : public Object {
    Q_OBJECT
    FIELD(Ref<GetStockRequest>, model) // null until a question has been answered
    FIELD(qint64, count)
    FIELD(bool, hasAssociateBook)
    FIELD(bool, needReload) // the last question has failed
    Q_PROPERTY(qint64 max READ max)
    Q_PROPERTY(qint64 min READ min)
    Q_PROPERTY(QString address READ address)
    Q_PROPERTY(QString shipmentTime READ shipmentTime)
    Q_PROPERTY(QString shipmentFee READ shipmentFee)
    Q_PROPERTY(QString stockStatus READ stockStatus)
public:
    static Ref<StockViewModel> viewModelWithModel(const Ref<GetStockRequest>& answer);

    qint64 max() const { return model ? copiesToOrder(model->stockQuantity, model->isPresale) : 0; }
    qint64 min() const { return 1; }
    QString address() const;
    void setAddress(const Ref<AddressDetailForStock>& region);
    QString shipmentTime() const;
    QString shipmentFee() const { return region() ? model->postage : QString(); }
    QString stockStatus() const;

private:
    const Address* region() const { return model ? model->address.get() : nullptr; }
};
