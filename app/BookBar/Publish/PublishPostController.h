#pragma once

#include "app/Shared/Posts/PostComposer.h"
#include "app/ZQ50UI/Input/PlaceholderTextView.h"
#include "app/ZQ50UI/Labels/ZQ50RatingView.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/core/Command.h"

// xib://PublishPostController: writes an ordinary post, and with an objectID rates that book.
class PublishPostController : public ZQViewController, public Routable, public UITextViewDelegate {
    Q_OBJECT
    FIELD(QString, barID)
    FIELD(QString, objectID)
    FIELD(AsyncTask<>, published) // the opener's
    FIELD(Ref<PlaceholderTextView>, titleTextView)
    FIELD(Ref<PlaceholderTextView>, contentTextView)
    FIELD(Ref<UIView>, starSuperView)
    FIELD(Ref<ZQ50RatingView>, starRatingView)
    FIELD(Ref<UILabel>, imageNumberLabel)
    FIELD(Ref<UICollectionView>, myCollectionView)
    FIELD(Ref<NSLayoutConstraint>, heightContraint) // of the room for the pictures, which the keyboard covers
public:
    ~PublishPostController() override { published.cancel(); } // nobody waits for what was given up
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void viewDidAppear(bool animated) override;
    void viewDidDisappear(bool animated) override;

    Q_SLOT void publish();
    Q_SLOT void goBack();
    Q_SLOT void smallAddImageAction() { pictures->pick(); }

private:
    void showDraft();
    void followKeyboard(double height, const QVariantMap& change);

    bool textViewShouldChangeText(UITextView* view, NSRange, const QString& replacement) override;
    void textViewDidChange(UITextView* view) override;

    Ref<PostComposer> composer;
    Ref<PictureStrip> pictures;
    bool hasAppeared = false;
};
