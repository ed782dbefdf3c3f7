/*
 * Puts a layout's content at the back of a view and pins it to the edges. setNibFile empties the
 * view beforehand, as clearing it later would remove the new content too, and leaves it alone for
 * a null name.
 */
#include "app/ZQFramework/Category/UIView/XibReuse.h"

UIView* loadView(UIView* view, const QString& name) {
    const auto content = UINib::view(name.isNull() ? view->className() : name, view);
    if (!content) return nullptr;
    view->insertSubview(content, 0);
    content->pinEdges(view);
    view->layoutIfNeeded();
    return content.get();
}

void setNibFile(UIView* view, const QString& name) {
    if (name.isNull()) return;
    view->removeAllSubviews();
    loadView(view, name);
}
