#pragma once

#include "platform/ui/layoutfiles/LayoutElement.h"

#include <memory>

class UIViewController;

// A file of resources/layouts; ARCHITECTURE.md tells how one is written. Read once and kept. Main thread
// only.
class LayoutFile : public std::enable_shared_from_this<LayoutFile> {
public:
    // A nib by its name, "ZQPromptView", or a scene by its storyboard and identifier,
    // "BookStore/BookDetailController". Null, and logged, when there is no such file.
    static std::shared_ptr<const LayoutFile> named(const QString& name);
    static bool exists(const QString& name);
    static QStringList allNames();
    static QStringList scenesOf(const QString& storyboard); // by their names
    static bool isInitial(const QString& scene);            // without reading it all
    static void addFolder(const QString& path);             // looked at before the bundle's own

    // An attribute that elements of every class may bear, beside their properties.
    static void addAttribute(const QString& name, void (*set)(Object&, const QString&));

    LayoutFile(const QString& name, const QString& path);

    const QString& name() const { return name_; }
    const QStringList& faults() const { return faults_; } // "Name.xml:12: what is wrong"
    const QList<LayoutElement>& elements() const { return elements_; }

    // The top-level objects in the file's order.
    QList<Ref<Object>> load(Object* owner) const;

    // Controllers: a new one; what the file says about one that exists; the view of one that the file made.
    Ref<UIViewController> makeController() const;
    void loadOwner(UIViewController& controller) const;
    void loadView(UIViewController& controller, int element) const;

private:
    friend class LayoutReader;

    QString name_;
    QList<LayoutElement> elements_;
    QStringList faults_;
};
