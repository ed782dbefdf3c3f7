#pragma once

#include "platform/ui/UIViewController.h"

// Any page shows another as a pop-up: a panel over a dimmed screen, in a window of its own.
//     setPopUpPosition(groups.get(), PopUpPosition::Bottom);
//     setPopUpViewSize(groups.get(), {view()->width(), 350});
//     showPopUpViewController(this, groups, PopUpAnimation::FromBottom);

enum class PopUpPosition { Center = 0, Top = 1, FullScreen = 2, Left = 3, Right = 4, Bottom = 5 };
enum class PopUpAnimation { None = 0, FromBottom = 1, Fade = 2, FromLeft = 3, FromRight = 4 };

// Does nothing while the presenter shows a pop-up, or its last one is still leaving. The pop-up goes with its
// presenter at the latest.
void showPopUpViewController(UIViewController* presenter, const Ref<UIViewController>& popUp,
                             PopUpAnimation animation = PopUpAnimation::Fade,
                             bool dismissWhenTouchBackground = true);

// The controller is a presenter, a pop-up, or a page inside a pop-up.
void dismissPopUpViewController(UIViewController* controller, PopUpAnimation animation,
                                const std::function<void()>& completion = {});
// A presenter's pop-up leaves as it came; a pop-up that is named itself leaves at once.
void dismissPopUpViewController(UIViewController* controller);
void dismissPopUpViewWithoutAnimation(UIViewController* controller);
void dismissCurrentShowingPopUpViewControllers(); // all of them at once, the newest first

UIViewController* popUpViewController(const UIViewController* presenter);
UIViewController* popUpParentViewController(const UIViewController* popUp);
UIWindow* popUpWindow(const UIViewController* presenter);

// What a pop-up says about itself. A new size or offset moves a panel that is shown; a navigation controller
// without a size takes that of its top page.
QSizeF popUpViewSize(const UIViewController* popUp);
void setPopUpViewSize(UIViewController* popUp, const QSizeF& size);
QPointF popUpOffset(const UIViewController* popUp);
void setPopUpOffset(UIViewController* popUp, const QPointF& offset);
PopUpPosition popUpPosition(const UIViewController* popUp);
void setPopUpPosition(UIViewController* popUp, PopUpPosition position);
PopUpAnimation animationType(const UIViewController* popUp);
void setAnimationType(UIViewController* popUp, PopUpAnimation animation);
bool dismissWhenTouchBackground(const UIViewController* popUp);
void setDismissWhenTouchBackground(UIViewController* popUp, bool dismisses);
std::function<void()> dismissCallback(const UIViewController* popUp); // runs before anything moves
void setDismissCallback(UIViewController* popUp, const std::function<void()>& callback);

void updatePopupViewSize(UIViewController* presenter, const QSizeF& size, bool animated);

UIView* topView(); // of the frontmost presented page
