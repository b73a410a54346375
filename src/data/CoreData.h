#pragma once
#include "CoreDataTypes/SheetSet.h"

// Where the tables came from.
class CoreData {
public:
    static const CoreDataTypes::SheetSet& set() { return Sheet<CoreDataTypes::SheetSet>(); }
};
