#pragma once

#include "app/Shared/Sharing/ShareInfo.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UITextView.h"

// The card that shows what is about to go to a book friend or into a bar, and asks for a comment. The page
// that owns it sends, and closes it.
class ZQKXShareView : public UIView, public UITextViewDelegate {
    Q_OBJECT
    FIELD(Ref<UIImageView>, avatarImage)
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, contentLabel)
    FIELD(Ref<UITextView>, msgTextView)
    FIELD(Ref<UIButton>, sendBtn)
    FIELD(Ref<NSLayoutConstraint>, textViewHeightConstraint)
public:
    // The origin has a bar share's "title" and "summary" as they were before they were composed.
    static Ref<ZQKXShareView> cardFor(const Ref<ShareInfo>& info, const QVariantMap& originInfoDic = {});

    void showIn(UIView& dimmingLayer); // in its middle; the card grows with its comment

    QString userId; // of the friend
    std::function<void()> cancelBlock;
    std::function<void(const QString& userId, const QVariantMap& content, const QString& comment,
                       ContentKind moduleType)>
        sendBlock;
    // In place of that when the route has a target bar; the comment is then the record's shareReson.
    std::function<void(const Ref<ShareInfo>&, const QVariantMap& originInfoDic)> sendShareToBarBlock;

    void textViewDidChange(UITextView*) override;
    void textViewDidChangeSelection(UITextView*) override;

    Q_SLOT void cacelSend();
    Q_SLOT void sendShare();

private:
    Ref<ShareInfo> shareInfo;
    QVariantMap originInfoDic;
};
