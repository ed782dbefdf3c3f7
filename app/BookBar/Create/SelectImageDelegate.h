#pragma once

#include <QString>

class SelectImageDelegate {
public:
    virtual ~SelectImageDelegate() = default;
    virtual void seletImage(const QString& address) = 0; // the bar has that picture now
};
