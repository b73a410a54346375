#include "data/DContent.h"
#include "data/DataHost.h"

bool DContent::IsOwned() const
{
    return DataHost::Get().HasItem(id);
}
