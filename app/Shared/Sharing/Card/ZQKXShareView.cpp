#include "app/Shared/Sharing/Card/ZQKXShareView.h"

#include "app/Services/Posting/FormDraft.h"
#include "app/Shared/Sharing/Card/ShareMessage.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(ZQKXShareView)

Ref<ZQKXShareView> ZQKXShareView::cardFor(const Ref<ShareInfo>& info, const QVariantMap& originInfoDic) {
    const auto card = UINib::view<ZQKXShareView>("ZQKXShareView");
    card->shareInfo = info;
    card->originInfoDic = originInfoDic;
    card->msgTextView->setDelegate(card.get());
    card->titleLabel->setText(info->title);
    card->contentLabel->setText(info->summary);
    if (info->moduleType != ContentKind::PictureInBook && !info->imageURL.isEmpty())
        card->avatarImage->setImageWithURL(info->imageURL);
    else if (info->image)
        card->avatarImage->setImage(info->image);
    keepEdit(Draft::of("shareDraft " + info->title), *card->msgTextView);
    return card;
}

void ZQKXShareView::showIn(UIView& dimmingLayer) {
    setTranslatesAutoresizingMaskIntoConstraints(false);
    dimmingLayer.addSubview(Ref<UIView>(this));
    (widthAnchor() == 290)->setActive(true);
    (centerXAnchor() == dimmingLayer.centerXAnchor())->setActive(true);
    (centerYAnchor() == dimmingLayer.centerYAnchor())->setActive(true);
}

void ZQKXShareView::textViewDidChange(UITextView*) {
    const double fitting = std::ceil(msgTextView->sizeThatFits(msgTextView->size()).height());
    textViewHeightConstraint->setConstant(std::clamp(fitting, 34.0, 46.0));
}

void ZQKXShareView::textViewDidChangeSelection(UITextView*) {
    const NSRange selection = msgTextView->selectedRange();
    const QRectF caret = msgTextView->caretRectForPosition(selection.location + selection.length);
    const double needed = caret.bottom() - msgTextView->height() + 8;
    if (msgTextView->contentOffset().y() < needed) msgTextView->setContentOffset({0, needed});
}

void ZQKXShareView::cacelSend() {
    if (cancelBlock) cancelBlock();
}

void ZQKXShareView::sendShare() {
    if (!shareInfo) return;
    const bool hasTargetBar = !shareInfo->routeInfo->targetBarID.isEmpty();
    if (sendBlock && !hasTargetBar) {
        const ShareMessage message(*shareInfo);
        return sendBlock(userId, message.content, msgTextView->text(), message.moduleType);
    }
    shareInfo->shareReson = msgTextView->text();
    if (hasTargetBar && sendShareToBarBlock) sendShareToBarBlock(shareInfo, originInfoDic);
}

#include "moc_ZQKXShareView.cpp"
