#pragma once

#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "platform/core/AsyncTask.h"

class UIViewController;

// What the pages that write a post or a vote share.

// Cuts what a text field or a text view holds, and says so, unless an input method is still composing.
// Answers whether it did.
template <typename Input>
bool cutToLimit(Input& input, int limit, UIView* messageView = nullptr) {
    if (input.text().size() <= limit || input.markedTextRange()) return false;
    ZQHUD::alertWithMessage(QString("最多只能输入%1字").arg(limit), messageView);
    input.setText(cutToWholeCharacters(input.text(), limit));
    return true;
}

// Pops the page; when there is something on it, only after the user has confirmed that, and knows that it is
// given up unless it is kept.
enum class Leaving { GivesUp, Keeps };
void leaveComposingPage(UIViewController& page, bool hasContent, Leaving leaving = Leaving::GivesUp);

void tellWhetherDraftIsSaved(); // of a page that has been left

void announcePublishedPost(const QString& notification, const QString& barID, const QString& postID,
                           const QString& bookID);
// Shows when the page has gone.
void tellSoon(const QString& message);
// The same for the stars that were given with a post, which is published also without them.
void tellFailedRating(const AsyncTask<>& rating);
