#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIWindow.h"

// The card in which the steps of buying several chapters follow each other. It is as high as the step on top.
class BookOrderPopView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIView>, contentContainerView)
    FIELD(Ref<UIButton>, backButton)
public:
    static constexpr double cardWidth = 290;

    BookOrderPopView();

    void showFirstStep(const Ref<UIView>& step); // in an empty card
    void showNextStep(const Ref<UIView>& step);  // from which the back button leads back

private:
    Q_SLOT void backButtonClicked();
    Q_SLOT void closeButtonClicked();
    void showTopStep();
};

// Shows its card over the dark cover of the key window, and takes it along when it goes.
class ReadPopViewHelper {
public:
    ~ReadPopViewHelper();

    BookOrderPopView& readPopView();
    void showReadPopView();
    void dismissReadPopView();

private:
    Ref<BookOrderPopView> card;
};
