#include "app/Services/Posting/FormDraft.h"

#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/UIViewController.h"

void keepForm(UIViewController& page, const Ref<Draft>& draft, const std::function<QVariantMap()>& read,
              const std::function<void(const QVariantMap&)>& show) {
    draft->follow(&page, [=] {
        const QVariantMap kept = draft->value("form").toMap();
        if (kept != read()) show(kept);
    });
    const auto keep = [=] { draft->set("form", read()); };
    NotificationCenter& center = NotificationCenter::shared();
    for (const QString& typed : {UITextFieldTextDidChangeNotification, UITextViewTextDidChangeNotification})
        center.addObserver(&page, typed, [=, &page](const Notification& change) {
            const auto* field = qobject_cast<UIView*>(change.object);
            if (field && field->isDescendantOf(page.view())) mainQueue(&page, keep); // once the page has it
        });
    center.addObserver(&page, UIApplicationDidEnterBackgroundNotification, [=](const Notification&) {
        keep();
        UserDefaults::standard().synchronize();
    });
}
