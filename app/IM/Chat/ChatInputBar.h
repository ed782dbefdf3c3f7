#pragma once

#include "app/IM/Chat/ZQChatIconView.h"
#include "app/ZQ50UI/Input/PlaceholderTextView.h"
#include "platform/ui/UIButton.h"

// Where a message is written. It stands at the bottom of its page, on the keyboard, or on the faces.
class ChatInputBar : public UIView, public UITextViewDelegate, public ZQChatIconViewDelegate {
    Q_OBJECT
    FIELD(Ref<PlaceholderTextView>, editor)
    FIELD(Ref<UIButton>, facesButton)
    FIELD(Ref<UIButton>, giftButton)
    FIELD(Ref<NSLayoutConstraint>, barBottom)
    FIELD(Ref<NSLayoutConstraint>, editorHeight)
    FIELD(Ref<NSLayoutConstraint>, editorLeft)
    FIELD(Ref<NSLayoutConstraint>, editorRight)
public:
    void setOffersGifts(bool offers);
    Q_SLOT void showFaces();
    void close(); // the keyboard and the faces
    bool showsFaces() const { return bool(facesPanel); }

    Q_SIGNAL void wrote(const QString& text); // or chose a face
    Q_SIGNAL void moved();

    void awakeFromNib() override;
    bool textViewShouldChangeText(UITextView*, NSRange, const QString& replacement) override;
    void textViewDidChange(UITextView*) override;
    void textViewDidChangeSelection(UITextView*) override;
    void sendIconContent(const QString& code) override;

private:
    void standOnKeyboard(double height);
    void lower();
    void closeFaces();
    void setOffersFaces(bool offers);
    void sendText();

    Ref<ZQChatIconView> facesPanel;
};
