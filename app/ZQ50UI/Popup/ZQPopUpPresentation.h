#pragma once

#include "app/ZQ50UI/Popup/ZQPopUpContainerViewController.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "platform/ui/UIWindow.h"

// One pop-up from its entrance to the end of its exit; it keeps itself that long. Screens use the functions
// of ZQPopUpViewController.h.
class ZQPopUpPresentation : public Actor {
    Q_OBJECT
public:
    static ZQPopUpPresentation* ofPresenter(const UIViewController* presenter);
    static ZQPopUpPresentation* ofPopUp(const UIViewController* popUp);
    static ZQPopUpPresentation* newest(); // that is not leaving

    ZQPopUpPresentation(UIViewController* presenter, const Ref<UIViewController>& popUp);

    const QPointer<UIViewController> presenter;
    const Ref<UIViewController> popUp;
    const Ref<UIWindow> window = make<UIWindow>();

    void show();
    void resize(const QSizeF& size, bool animated);
    void dismiss(PopUpAnimation animation, const std::function<void()>& completion = {});

private:
    void showWindow();
    void enter();
    void backgroundViewTouched();
    QRectF frameForViewSize(const QSizeF& size) const;
    UIView::Autoresizing autoresizingMaskForFrame(const QRectF& frame) const;
    void moveAway(PopUpAnimation animation);
    void finish();

    const Ref<ZQPopUpContainerViewController> container = make<ZQPopUpContainerViewController>();
    QPointer<UIWindow> previosKeyWindow;
    QList<std::function<void()>> completions;
    bool isLeaving = false;
};
