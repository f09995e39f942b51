/*
 * Loads pictures and cuts them into atlases, making one atlas for each combination of texture,
 * shader and cell size. Both atlas loaders go through FindOrMakeAtlas, so equal requests share a
 * material, which lets SpriteBatch put their quads into the same meshes.
 */
#include "render/PictureAssets.h"

#include "engine/Resources.h"
#include "engine/draw/Material.h"
#include "engine/draw/Shader.h"
#include "foundation/Errors.h"
#include "render/BatchTextureAtlas.h"

#include <map>
#include <memory>
#include <tuple>

namespace tolvaren {

namespace {

struct CachedAtlas {
	// Must be declared before the atlas, which keeps a reference to it and reads its texture while
	// being built.
	engine::Material material;
	BatchTextureAtlas atlas;

	CachedAtlas(engine::Texture &texture, engine::Shader *shader, int cellSize)
		: material(shader, &texture), atlas(material, cellSize) {}
};

// Held by pointer, so that the references handed out stay valid as the map grows.
std::map<std::tuple<engine::Texture *, engine::Shader *, int>, std::unique_ptr<CachedAtlas>> textureAtlasAssets;

const BatchTextureAtlas &FindOrMakeAtlas(engine::Texture &texture, engine::Shader *shader, int cellSize) {
	const std::tuple key(&texture, shader, cellSize);
	const auto found = textureAtlasAssets.find(key);
	if (found != textureAtlasAssets.end())
		return found->second->atlas;
	// Built before it is entered, so a constructor that throws leaves no empty entry behind.
	auto made = std::make_unique<CachedAtlas>(texture, shader, cellSize);
	return textureAtlasAssets.emplace(key, std::move(made)).first->second->atlas;
}

} // namespace

void PictureAssets::LoadDefaultPictures() {
	defaultWaterShader = engine::Shader::Find("Tolvaren/water_lit_cutout");
	defaultShader = engine::Shader::Find("Tolvaren/lit_cutout");
	tileShader = engine::Shader::Find("Tolvaren/lit_tile");
	lowShader = engine::Shader::Find("Tolvaren/lit_cutout_low");
	unlitShader = engine::Shader::Find("Tolvaren/unlit_cutout");
	defaultObstacleShader = engine::Shader::Find("Tolvaren/light_obstacle");
	defaultLightShader = engine::Shader::Find("Tolvaren/light_sprite");

	// The shaders have to be found first, since this call falls back on defaultShader.
	defaultShadowTexture = &LoadTextureAtlas("Content/s_shadow", 16);
	defaultLightTexture = &LoadTextureAtlas("Content/Lighting/s_light_texture_256", 256, defaultLightShader);
	defaultFont = engine::Resources::LoadFont("Fonts/f_interface");
}

engine::Texture &PictureAssets::LoadTexture(const std::string &path, engine::Filter filterMode) {
	if (engine::Texture *texture = engine::Resources::LoadTexture(path, filterMode))
		return *texture;
	if (standIn)
		return *standIn;
	throw Error("There is no picture " + path);
}

const BatchTextureAtlas &PictureAssets::LoadTextureAtlas(
	const std::string &path, int cellSize, engine::Shader *shader) {
	// The default is filled in before the lookup, so null and defaultShader lead to the same
	// atlas.
	return FindOrMakeAtlas(LoadTexture(path, engine::Filter::Point), shader ? shader : defaultShader, cellSize);
}

const BatchTextureAtlas &PictureAssets::LoadCopyLightObstacle(const BatchTextureAtlas &atlas) {
	// The same texture and cell size keep the cell numbers equal in both atlases.
	return FindOrMakeAtlas(*atlas.material.mainTexture, defaultObstacleShader, atlas.cellSize);
}

} // namespace tolvaren
