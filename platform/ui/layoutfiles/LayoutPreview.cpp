/*
 * Builds a controller that shows a layout file on its own. A scene becomes a plain controller with
 * the view of its innermost page; otherwise top-level views or cells are made one at a time by a
 * LayoutMaker and stacked by Pile. Those makers have no owner, so outlets and actions that lead to
 * one stay unconnected.
 */
#include "platform/ui/layoutfiles/LayoutPreview.h"

#include "platform/ui/Look.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/layoutfiles/LayoutFile.h"
#include "platform/ui/layoutfiles/LayoutMaker.h"

namespace {
// One below the other, as high as their constraints or the file say.
class Pile : public UIViewController {
public:
    explicit Pile(const QList<Ref<UIView>>& views) : views(views) {}

    void viewDidLoad() override {
        view()->setBackgroundColor(Look::background());
        const double width = view()->width();
        double y = 30;
        for (const auto& part : std::as_const(views)) {
            // A part with a width of its own keeps it and is centred: 200 in 320 starts at 60. If
            // the first is 44 high, the next starts at 30 + 44 + 10 = 84.
            const double given = part->width() > 0 ? part->width() : width;
            double height = part->systemLayoutSizeFitting({given, 0}, layoutPriorityRequired).height();
            if (height <= 0) height = part->height();
            part->setFrame({(width - given) / 2, y, given, height});
            view()->addSubview(part);
            y += height + 10;
        }
    }

private:
    QList<Ref<UIView>> views;
};

// Containers show their first page.
int innermostPage(const QList<LayoutElement>& elements) {
    int page = 0;
    // The bound moves inwards with page, so later siblings are not reached: if 0 holds controllers
    // 1 and 5, and 1 holds 2, the result is 2. The list must not be empty.
    for (int index = 1; index < elements[page].end; index++) {
        if (elements[index].isController()) page = index;
    }
    return page;
}
}

Ref<UIViewController> layoutPreview(const QString& name) {
    const QString fileName = name.section('#', 0, 0);
    if (!LayoutFile::exists(fileName)) return nullptr;
    const auto file = LayoutFile::named(fileName);
    const auto& elements = file->elements();
    const bool wantsCells = name.endsWith("#cells");
    if (!wantsCells && !elements.isEmpty() && elements.first().isController()) {
        auto page = make<UIViewController>();
        file->loadView(*page, innermostPage(elements));
        // Most pages get theirs in code.
        if (!page->view()->backgroundColor().isValid()) page->view()->setBackgroundColor(Look::surface());
        return page;
    }
    QList<Ref<UIView>> views;
    for (int index = 0; index < elements.size(); index++) {
        if (elements[index].place != (wantsCells ? LayoutElement::Prototype : LayoutElement::TopLevel))
            continue;
        LayoutMaker maker(*file, nullptr);
        // A cell is made directly, since making its list would only register it.
        const Ref<Object> object = maker.make(index);
        maker.finish();
        if (auto* view = qobject_cast<UIView*>(object.get())) views << view;
    }
    return make<Pile>(views);
}
