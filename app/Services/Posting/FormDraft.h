#pragma once

#include "app/Services/Posting/Draft.h"

class UIViewController;

// A page of many parts, such as a new vote, is one text too. Its record holds what `read` makes of it: an
// empty map while it is untouched. `show` is called when the record holds something else: after a restart, on
// another page of the same text, once that has arrived, and for another user. It is read after each typing,
// and when the application is left.
void keepForm(UIViewController& page, const Ref<Draft>& draft, const std::function<QVariantMap()>& read,
              const std::function<void(const QVariantMap& kept)>& show);
