#pragma once

#include <QString>

QString CFURLEncodeString(const QString& text);  // fit to be a value in a web address
QString URLEncodeString(const QString& address); // fit to be one: what has a meaning there stays
