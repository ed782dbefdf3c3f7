#include "app/Share/ShareInfo.h"

#include "moc_ShareInfo.cpp"
