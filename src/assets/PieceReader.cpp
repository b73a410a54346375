/*
 * Builds a piece's mesh while its file is read and wraps it in a template afterwards. All pieces
 * share one material.
 */
#include "assets/PieceReader.h"
#include "assets/PieceShape.h"
#include "assets/TroopPieceAsset.h"
#include "engine/canvas/ObjectTemplate.h"
#include "engine/scene/AssetStore.h"

namespace {
Material& PieceMaterial()
{
    // Never deleted, so renderers can keep the bare pointer.
    static Material& material = *new Material("piece");
    return material;
}

Object& Build(Object& parent, std::shared_ptr<Mesh> mesh)
{
    Object& piece = Object::New("troop piece", &parent);
    MeshRenderer& body = Object::New("body", &piece).Add<MeshRenderer>();
    body.SetMesh(mesh.get());
    body.SetMaterial(&PieceMaterial());
    // The renderer gets only a bare pointer; the asset takes a share in the mesh.
    piece.Add<TroopPieceAsset>().SetBody(body, std::move(mesh));
    return piece;
}

AssetStore::Finish ReadPiece(const std::string& file)
{
    return [mesh = std::shared_ptr<Mesh>(BuildPiece(file))] {
        return ObjectTemplate::Make([&](Object& parent) -> Object& { return Build(parent, mesh); });
    };
}
} // namespace

void RegisterPieceReader()
{
    AssetStore::AddReader<Object>(".piece", ReadPiece);
}
