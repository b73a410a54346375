/*
 * Finds resources by type and path through AssetStore and reads raw bytes from below the root
 * folder; whatever is missing gives a warning and an empty result.
 */
#include "engine/scene/Resources.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/SafeFile.h"
#include <filesystem>

namespace {
std::string& RootNow()
{
    // Worked out once, at the first use, from the Linux link to the running executable, so the
    // working directory does not matter.
    static std::string root = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets";
    return root;
}
} // namespace

const std::string& Resources::Root()
{
    return RootNow();
}

void Resources::SetRoot(std::string folder)
{
    RootNow() = std::move(folder);
}

std::optional<std::string> Resources::Bytes(std::string_view path)
{
    std::optional<std::string> bytes = SafeFile::Read(Root() + "/" + std::string(path) + ".bytes");
    if (!bytes) Log::Warning("There is no resource " + std::string(path));
    return bytes;
}

std::shared_ptr<Referable> Resources::LoadAny(std::type_index type, std::string_view path)
{
    std::string file = AssetStore::FindFile(type, path);
    if (!file.empty()) return AssetStore::Load(type, file);
    Log::Warning("There is no resource " + std::string(path));
    return nullptr;
}

void Resources::LoadAny(std::type_index type, std::string_view path, AssetStore::Answer answer)
{
    std::string file = AssetStore::FindFile(type, path);
    if (!file.empty()) return AssetStore::Load(type, file, std::move(answer));
    Log::Warning("There is no resource " + std::string(path));
    // The failure is posted instead of answered here, so that the caller's code does not run
    // inside its own call to Load.
    MainThread::Post([answer = std::move(answer)] { answer(nullptr); });
}
