#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/ui/UIGestureRecognizer.h"
#include "platform/ui/UIImageView.h"

// sb://UserCenter/StealBookViewController: the card on which a trial of another user's book is taken onto the
// own shelf. It closes itself a second after any outcome.
class StealBookViewController : public ZQViewController, public UIGestureRecognizerDelegate {
    Q_OBJECT
    FIELD(QString, saleId)
    FIELD(Ref<UIImageView>, coverView)
    FIELD(Ref<UILabel>, bookNameLabel)
    FIELD(Ref<UILabel>, authorLabel)
    FIELD(Ref<UILabel>, descLabel)
    FIELD(Ref<UIButton>, stealButton)
public:
    static void offer(const QString& saleId, UIViewController& presenter);
    static bool getRandomNumber(); // true one time in ten

    std::function<bool()> isCaught = getRandomNumber;

    Q_SLOT void steal();
    Q_SLOT void close();

    void buildData() override { business = make<ZQBusiness>(); }
    void buildUI() override;
    bool gestureRecognizerShouldReceiveTouch(UIGestureRecognizer* recognizer, UITouch* touch) override;

private:
    void showBook(const QVariantMap& media);
    void endWith(const QString& outcome);

    Ref<ZQEBook> eBook;
    bool isOnSale = false;
};
