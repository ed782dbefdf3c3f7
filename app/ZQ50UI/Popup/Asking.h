#pragma once

#include "app/ZQ50UI/Popup/AlertPopupController.h"
#include "platform/ui/UIAlertView.h"
#include "platform/ui/UINib.h"

// Questions that carry their answers, in the three looks that they have:
//
//     askOnSheet(this, "确认要删除贴子吗？", {{"确定", [=, this] { remove(post); }}, {"取消"}});
//
// Once its owner has gone an answer does nothing; nullptr stands for a question that outlives every page.

// An alert above everything else. What an answer does begins when the alert has gone. The first answer is the
// cautious one: bold, and last in a column. A view below the text belongs to the question, such as a check
// box.
Ref<UIAlertView> askInAlert(const Context& owner, const QString& title, const QString& message,
                            const Answers& answers, const Ref<UIView>& below = nullptr);
void withdraw(UIAlertView* question); // it goes without an answer

// A pop-up in the middle, with a left and a right answer. A touch beside it closes it without one; whoever
// has to know connects to closed().
Ref<AlertPopupController> askInPopup(const Context& owner, const QString& title, const QString& message,
                                     const Answers& answers);
Ref<AlertPopupController> askInPopup(const Context& owner, const QString& title,
                                     const NSAttributedString& message, const Answers& answers);
// The same with a content of its own, whose buttons keep the titles of its layout file where an answer has
// none.
Ref<AlertPopupController> askInPopup(const Context& owner, const Ref<AlertContentView>& content,
                                     const Answers& answers = {});

// Answers below each other that rise from the lower edge, under a small title or none. A touch beside them
// closes them as well.
Ref<PopupController> askOnSheet(const Context& owner, const QString& title, const Answers& answers);
