/*
 * Builds the pop-up for a reward and fills it from whichever of three model types it is given. The
 * caller of offer supplies the claim, which runs when the user accepts, behind a loading sign over
 * the navigation controller.
 */
#include "app/Home/Rewards/ReceiveBellView.h"

#include "app/Services/Messages/Store/ZQHomeMsgDBModel.h"
#include "app/ZQ50API/Home/RewardActivities.h"
#include "app/ZQ50UI/Popup/Offering.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(ReceiveBellView)

Ref<PopupController> ReceiveBellView::offer(const Ref<Object>& reward,
                                            const std::function<AsyncTask<>()>& claim) {
    const auto content = UINib::view<ReceiveBellView>("ReceiveBellView");
    content->setModel(QVariant::fromValue(reward));
    // The claim is captured by copy, because the tap comes long after offer has returned and its
    // reference parameter is gone.
    const auto take = [claim] { showLoadingWhile(ZQRoute::route().navigationController(), claim()); };
    return offerInPopup(nullptr, content, {{}, {{}, take}});
}

void ReceiveBellView::awakeFromNib() {
    // Set before the base's awakeFromNib runs, so that the base finds its right button in place.
    rightButton = receiveBtn;
    AlertContentView::awakeFromNib();
}

void ReceiveBellView::setModel(const QVariant& model) {
    AlertContentView::setModel(model);
    const auto show = [this](const QString& title, const QString& description) {
        titleLabel->setText(title);
        descLabel->setText(description);
    };
    // refIn gives null for a type that doesn't match, so each model picks its own line. A model of
    // another type matches none, and this method then leaves both labels as they are.
    if (const auto activity = refIn<ZQActivity>(model)) show(activity->activityName, activity->activityDesc);
    if (const auto push = refIn<ZQPushModel>(model)) show(push->title, push->descriprionContent);
    if (const auto message = refIn<ZQHomeMsgDBModel>(model))
        show(message->title, message->descriprionContent);
}

#include "moc_ReceiveBellView.cpp"
