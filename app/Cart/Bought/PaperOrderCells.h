#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/core/Timer.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"

// The rows of an order's page that need code. Their model is the PaperBookDetailOrderList, unless one says
// otherwise.

class ZQPaperOrderStatusCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblOrderPrice)
    FIELD(Ref<UILabel>, lblFreightPrice)
public:
    void setModel(const QVariant& model) override;
};

class ZQPaperOrderRecieverInfoCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblPhoneNum)
public:
    void setModel(const QVariant& model) override;
};

// The PaperBookLogisticsRequest, or none.
class ZQPaperOrderLogisticsInfoCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblLoisticsInfo)
public:
    void setModel(const QVariant& model) override;
};

// A PaperBookOrder.
class ZQPaperOrderBookInfoCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblBookPrice)
public:
    void setModel(const QVariant& model) override;
};

class ZQPaperOrderTotalPriceCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblActualPrice)
public:
    void setModel(const QVariant& model) override;
};

// What can be done with the order, and how long it can still be paid. The sender of an event is the button,
// whose title tells what is wanted.
class ZQPaperOrderEndCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, btnFirst)
    FIELD(Ref<UIButton>, btnSecond)
    FIELD(Ref<UIView>, timeView)
    FIELD(Ref<UILabel>, lblTime)
public:
    enum Wish { None, Pay, Track, Rebuy, Cancel }; // its events, besides
    enum { TimeRanOut = Cancel + 1 };              // it can no longer be paid

    void setModel(const QVariant& model) override;

private:
    Q_SLOT void tapped(UIButton* button) { notifyEvent(button == btnSecond.get() ? second : first); }
    void offer(Wish wish, Wish otherWish);
    void startCancelTimerWithCancelDateStr(const QString& date);
    qint64 secondsToCancel() const;
    void updateTimerUI();

    Wish first = None, second = None;
    Ref<Timer> cancelTimer;
    QDateTime cancelDate;
};
