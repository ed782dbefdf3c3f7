#pragma once

#include "app/Services/Posting/Draft.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Controller/PassingMessage.h"

class UIViewController;

// Drafts of pages that are more than a field or two, and of fields that begin with something.

// A page of many parts, such as a new vote, is one text too. Its record holds what `read` makes of it: an
// empty map while it is untouched. `show` is called when the record gets something else: after a restart, by
// another page of the same text, once that has arrived, and for another user. It is read after each typing;
// call what this answers after a choice.
Block keepForm(UIViewController& page, const Ref<Draft>& record, const std::function<QVariantMap()>& read,
               const std::function<void(const QVariantMap& kept)>& show);

// Calls it after each typing on the page, or some seconds later, and when the application is left.
void whenTextMayBeLost(UIViewController& page, const std::function<void()>& keep, double pause = 0);

// Sends what a page has written, as keepWhile does. The page shows that it waits, but not to the next user.
template <typename Send>
auto sendFrom(UIViewController* page, const Ref<Draft>& draft, Send send) {
    const auto sending = draft->send(send);
    sending.tellUnlessTaken(tellFailure);
    showLoadingWhile(page, draft->sending());
    return keepWhile(page, sending);
}

// A field that begins with something of its own, such as the present nickname. Its way back gives up what was
// typed; only an application that ends leaves it.
template <typename Field>
void keepEdit(const Ref<Draft>& draft, Field& field) {
    const QString beginning = field.text();
    draft->forgetWhenClosed();
    draft->follow(&field, [draft = draft.get(), &field, beginning] {
        const QString now = draft->value("isEdited").toBool() ? draft->text() : beginning;
        if (field.text() != now) field.setText(now);
    });
    QObject::connect(&field, &Field::textChanged, &field, [draft, &field, beginning] {
        const bool isEdited = field.text() != beginning;
        draft->setValues({{"isEdited", isEdited}, {"text", isEdited ? field.text() : QString()}});
    });
}
