#pragma once
#include "engine/base/Ref.h"
#include <functional>
#include <memory>
#include <string>
#include <typeindex>

// Turns files into assets, each once however many hold it. Resources, Library and Addresses are its doors; a module
// that has a kind of asset of its own adds a reader for it at start-up.
class AssetStore {
public:
    // Reads a file, on any thread, and returns what makes the asset of it on the main thread.
    using Finish = std::function<std::shared_ptr<Referable>()>;
    using Reader = std::function<Finish(const std::string& file)>;
    template <class T> static void AddReader(std::string ending, Reader reader)
    {
        AddReader(typeid(T), std::move(ending), std::move(reader));
    }

    using Answer = std::function<void(std::shared_ptr<Referable>)>; // none when it can't be had
    // Files are named from the resources' root. The first answers at once, the second in a later frame.
    static std::shared_ptr<Referable> Load(std::type_index type, const std::string& file);
    static void Load(std::type_index type, const std::string& file, Answer answer);
    static std::shared_ptr<Referable> Loaded(std::type_index type, const std::string& file); // none when it isn't

    // The file of this type at a path without ending; empty when there is none.
    static std::string FindFile(std::type_index type, std::string_view path);
    static bool IsReadable(std::type_index type, std::string_view file);

private:
    friend class Loop;
    static void Reset(); // who waits is never answered
    static void AddReader(std::type_index type, std::string ending, Reader reader);
};
