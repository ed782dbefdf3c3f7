#pragma once

#include "platform/ui/UIView.h"

// Makes the cells of a list by their identifiers, and keeps those that are out of sight for the next row.
class ReusePool {
public:
    using Maker = std::function<Ref<UIView>()>;

    void add(const QString& identifier, const Maker& maker) { makers[identifier] = maker; }
    void addClass(const QString& identifier, const QString& className);
    void addNib(const QString& identifier, const QString& nibName);

    Ref<UIView> take(const QString& identifier); // null for an identifier that nobody has registered
    Ref<UIView> makeNew(const QString& identifier) const;
    void giveBack(const QString& identifier, const Ref<UIView>& view);

private:
    QHash<QString, Maker> makers;
    QHash<QString, QList<Ref<UIView>>> resting;
};
