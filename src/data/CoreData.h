/*
 * Gives out one shared sheet set, by reference or as a list of pointers.
 */
#pragma once
#include "CoreDataTypes/SheetSet.h"

// Where the tables came from.
class CoreData {
public:
    static const auto& set() { return AnySheet::Get<CoreDataTypes::SheetSet>(); }
    static std::vector<AnySheet*> AllSheets() { return {&AnySheet::Get<CoreDataTypes::SheetSet>()}; }
};
