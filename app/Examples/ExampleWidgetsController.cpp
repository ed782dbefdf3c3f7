/*
 * Fills a page of small widgets in three steps after the base class has built its views: the title
 * button, the pull to refresh, and a row of pictures derived from the cover. The slots answer taps
 * on the widgets and keep no fields of their own; what has to be remembered, such as whether the
 * review is folded, lives in the button's selected state.
 */
#include "app/Examples/ExampleWidgetsController.h"

#include "app/ZQ50UI/Labels/CustomButtonView.h"
#include "app/ZQ50UI/Layout/LayoutParams.h"
#include "app/ZQ50UI/Motion/InvisibleRefresh.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Spare/UIImage/Effects.h"
#include "app/ZQFramework/Spare/UIView/Animation.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(ExampleWidgetsController)

void ExampleWidgetsController::buildUI() {
    ZQViewController::buildUI();
    userIconView->configVIconHidden(false);
    buildTitle();
    buildRefresh();
    buildEffects();
}

void ExampleWidgetsController::buildTitle() {
    const auto title = loadNibWithName<CustomButtonView>("CustomButtonView");
    title->normalTitle = "小部件";
    title->normalImage = UIImage::imageNamed("user_v_mark");
    title->updateLayoutSubViews();
    navigationItem()->setTitleView(title);
}

void ExampleWidgetsController::buildRefresh() {
    const auto indicator = make<UIActivityIndicatorView>();
    navigationItem()->setRightBarButtonItem(make<UIBarButtonItem>(Ref<UIView>(indicator)));
    setLoadingIndicator(scrollView.get(), indicator.get());
    addInvisibleRefreshWithCallback(scrollView.get(), [this] {
        // Nothing is loaded here, so a timer of one second stands for the work and then ends the
        // refresh.
        mainQueueAfter(1, this, [this] { invisibleRefreshComponent(scrollView.get())->endRefreshing(); });
    });
}

void ExampleWidgetsController::buildEffects() {
    layoutParams(effectsRow).layoutMode = LayoutParams::Linear;
    layoutParams(effectsRow).linearItemSpace = Look::gap;
    // Taken once, so that each of the five effects starts from the plain cover and not from the
    // result of another.
    const UIImage cover = coverView->image();
    for (const UIImage& effect :
         {imageByGrayscale(cover), blurImageWithRadius(cover, 8), imageByBlurLight(cover),
          imageByBlurDark(cover), imageByBlurWithTint(cover, Look::link())}) {
        const auto picture = make<UIImageView>(effect);
        picture->setContentMode(UIView::ScaleAspectFill);
        picture->setCornerRadius(3);
        LayoutParams& item = layoutParams(picture);
        item.linearItem = true;
        item.widthFillMode = item.heightFillMode = LayoutParams::Fill;
        effectsRow->addSubview(picture);
    }
}

void ExampleWidgetsController::rate(ZQ50RatingView* stars) {
    ZQHUD::tipWithMessage(QString("%1 星").arg(stars->value()));
}

// Selecting is one way: a second tap leaves the button selected and only sends out another bubble.
void ExampleWidgetsController::praise(ZQBubbleButton* button) {
    button->setSelected(true);
    button->generateBubbleWithImage(UIImage::imageNamed("example_bubble"));
}

void ExampleWidgetsController::foldReview(UIButton* button) {
    // Switched before it is read below, so the first tap turns false into true and folds the
    // review, and the next one unfolds it.
    button->setSelected(!button->isSelected());
    setCollapsed(reviewLabel.get(), button->isSelected());
}

void ExampleWidgetsController::turnCover() { rotate(coverView.get(), 180, 0.4); }

#include "moc_ExampleWidgetsController.cpp"
