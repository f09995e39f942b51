/*
 * Carries a world between the running game and its document. Load, Fix and Migrate all fill the
 * tilemap first and differ in how they treat unknown tiles and whether the managers read their
 * entries afterwards. Save goes the other way, and after the first time it rewrites only the cells
 * collected by MarkCell. AutoSave asks the world's owner for a quick save and starts no second one
 * until the first has reported back.
 */
#include "world/sync/WorldSaving.h"

#include "engine/App.h"
#include "engine/system/Input.h"
#include "entities/WorldEntity.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "foundation/threads/MainThread.h"
#include "model/Assets.h"
#include "model/tiles/TileContent.h"
#include "model/world/WorldComponent.h"
#include "player/WorldPlayer.h"
#include "world/IWorldOwner.h"
#include "world/World.h"
#include "world/WorldEventManager.h"
#include "world/WorldTime.h"

namespace tolvaren {

// The strict way in: a single unknown tile makes it throw.
void WorldSaving::Load(ByteReader &reader) {
	ReadWorld(reader, UnknownTiles::Fail);
	ReadManagers();
}

// The players, the time and the components repair their entries in the document before
// ReadManagers reads them, so the managers see only the repaired state.
void WorldSaving::Fix(ByteReader &reader) {
	ReadWorld(reader, UnknownTiles::Remove);
	_world.Players().OnFixing(document);
	_world.Time().OnFixing(document);
	for (const std::unique_ptr<WorldComponent> &component : _world.Components())
		component->OnFixing(document);

	// Throws if the world still does not load. Dropping more data could cost a player everything.
	document.SerializeAll();
	ReadManagers();
}

// Works on the document: the managers adapt their entries but do not read them, unlike in Fix. The
// header comes last and takes on the running version.
void WorldSaving::Migrate(ByteReader &reader) {
	ReadWorld(reader, UnknownTiles::Remove);
	_world.Players().OnFixing(document);
	_world.Time().OnFixing(document);
	for (const std::unique_ptr<WorldComponent> &component : _world.Components())
		component->OnMigrate(document);
	PlaceHeader();
}

void WorldSaving::Save() {
	if (!_world.canSave)
		return;
	PlaceHeader();
	SaveTiles();
	// Keeps the generator's state, which ReadManagers hands back to it on loading.
	document.PlaceHolder("world_random", std::make_shared<std::vector<std::int32_t>>(_world.Random().GetState()));
	_world.Players().OnSaving(document);
	_world.Time().OnSaving(document);
	_world.Entities().OnSaving(document);
	_world.Events().OnSaving(document);
	for (const std::unique_ptr<WorldComponent> &component : _world.Components())
		component->OnSaving(document);
}

// Returns at once while a save is running, so that time does not count towards the next save and H
// has no effect. The countdown also stands still while the world cannot be saved.
void WorldSaving::AutoSave() {
	if (_isSaving)
		return;
	const bool isDue = _world.canSave && _nextSave.Elapse(_world.Time().internalDeltaTime);
	if (isDue || engine::Input::KeyDown(engine::Key::H))
		StartQuickSave();
}

// Restarts the countdown for a save by key too, so the next automatic one is a full minute away.
void WorldSaving::StartQuickSave() {
	_isSaving = true;
	_nextSave.Restart();
	TolvarenDebug::Log("Saving...");
	// The result is posted to the main thread, so the flag changes only there. The weak pointer
	// allows for a world that is closed before its save ends. It is neither kept alive nor touched
	// then.
	_world.Owner().QuickSaveWorld([weakWorld = _world.weak_from_this()](bool succeed) {
		MainThread::Post([weakWorld, succeed] {
			TolvarenDebug::Log(Format("Saving succeed : {0}.", succeed));
			if (const std::shared_ptr<World> world = weakWorld.lock())
				world->Saving()._isSaving = false;
		});
	});
}

// The order matters: the map takes its size from the document, and ReadTiles needs the map to
// write into.
void WorldSaving::ReadWorld(ByteReader &reader, UnknownTiles unknownTiles) {
	Tell("Reading File");
	document.ReadReplaceAll(reader, true);

	Tell("Reading World");
	_world.name = document.HeaderGetDeserializeCompoundPlace<std::string>("world_name");
	_world.seed = document.HeaderGetDeserializeCompoundPlace<std::string>("world_seed");
	_world.CreateTilemap(document.Width(), document.Height());
	ReadTiles(unknownTiles);
	_world.InitializeComponent();
}

// Valid ids on a layer run from 0 to kinds - 1: with 200 kinds, 199 is stored and 200 is unknown.
// When removing, an unknown tile is not copied, so its place stays as CreateTilemap left it. The
// count runs across all layers: the 1000th unknown tile is still removed, and the next one throws.
void WorldSaving::ReadTiles(UnknownTiles unknownTiles) {
	constexpr int mostRemoved = 1000; // more unknown tiles mean that the data is damaged throughout
	int removed = 0;
	WorldTilemap &tilemap = _world.Tilemap();
	for (int layer = 0; layer < WorldTilemap::LAYER_LENGTH; layer++) {
		const std::size_t kinds = Assets::GetTileContent(layer).GetContentEnumerator().size();
		WorldTilemap::WorldTilemapData &cells = tilemap.Layer(layer);
		for (int x = 0; x < tilemap.width; x++) {
			const auto ids = cells.tileID.Column(x);
			const auto textures = cells.tileTextureID.Column(x);
			const auto healths = cells.tileHealth.Column(x);
			document.ReadTileColumn(layer, x, [&](int y, TagWorldSave::Cell::Tile tile) {
				if (tile.id < kinds) {
					ids[y] = tile.id;
					textures[y] = tile.textureId;
					healths[y] = tile.health;
				} else if (unknownTiles == UnknownTiles::Fail)
					throw OutOfRangeError(Format("There is no tile {0} on layer {1}", tile.id, layer));
				else if (++removed > mostRemoved)
					throw OutOfRangeError(Format("More than {0} cells would be emptied", mostRemoved));
				else
					MarkCell(x, y); // so that SaveTiles removes the tile from the document too
			});
		}
	}
	// A cell has one offset for all its layers, hence a pass of its own.
	for (int x = 0; x < tilemap.width; x++) {
		const auto offsets = tilemap.tileObjectOffset.Column(x);
		document.ReadOffsetColumn(x, [&](int y, std::uint8_t right, std::uint8_t up) { offsets[y] = {right, up}; });
	}
	// Must follow the offsets, since SaveCell writes a cell's offset along with its tiles. Run
	// earlier, it would overwrite the stored offsets of the marked cells.
	SaveTiles();
}

void WorldSaving::ReadManagers() {
	// A document without this entry gives RestoreState an empty list.
	const auto random = document.GetDeserializeCompound<TagArray<std::int32_t>>("world_random");
	_world.Random().RestoreState(random ? *random : std::vector<std::int32_t>());

	Tell("Reading Managers");
	_world.Players().OnReading(document);
	_world.Time().OnReading(document);
	_world.Entities().OnReading(document);
	_world.Events().OnReading(document);
	for (const std::unique_ptr<WorldComponent> &component : _world.Components())
		component->OnReading(document);
}

void WorldSaving::PlaceHeader() {
	document.HeaderPlaceHolder("world_version_id", Assets::versionId);
	document.HeaderPlaceHolder("world_version", engine::App::Version());
	document.HeaderPlaceHolder("world_name", _world.name);
	document.HeaderPlaceHolder("world_seed", _world.seed);
	document.HeaderPlaceHolder("world_width", _world.Width());
	document.HeaderPlaceHolder("world_height", _world.Height());
}

// The first save of a new world creates the block and copies the whole map. MarkCell ignores
// changes until then, and none is lost, as the copy includes them. Later saves cost only as much
// as the number of changed cells.
void WorldSaving::SaveTiles() {
	if (!HasTileBlock()) {
		document.CreateTileData(_world.Width(), _world.Height());
		for (int x = 0; x < _world.Width(); x++)
			for (int y = 0; y < _world.Height(); y++)
				SaveCell(x, y);
	}
	// A cell is read from the map only now, so one that changed ten times is written once, in its
	// latest state.
	for (const Vector2Int cell : _changedCells)
		SaveCell(cell.x, cell.y);
	_changedCells.Clear();
}

// Writes all layers of the cell together, which is why MarkCell needs no layer.
void WorldSaving::SaveCell(int x, int y) {
	const WorldTilemap &tilemap = _world.Tilemap();
	TagWorldSave::Cell cell;
	for (int layer = 0; layer < WorldTilemap::LAYER_LENGTH; layer++) {
		const WorldTilemap::WorldTilemapData &cells = tilemap.Layer(layer);
		cell.layers[layer] = {cells.tileID.At(x, y), cells.tileTextureID.At(x, y), cells.tileHealth.At(x, y)};
	}
	const ObjectTileOffset offset = tilemap.tileObjectOffset.At(x, y);
	cell.offsetX = offset.x;
	cell.offsetY = offset.y;
	document.WriteTileData(x, y, cell);
}

void WorldSaving::Tell(const char *progress) const {
	if (_world.loadingText)
		_world.loadingText->Set(progress);
}

} // namespace tolvaren
